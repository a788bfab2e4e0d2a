#include "game/menus/gifts/GiftSystemPanel.h"
#include <cmath>
#include <numbers>
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sound/RoomMuteBehaviour.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/core/visibility/SharedGameCanvas.h"
#include "game/menus/buttons/ZDInterfaceButton.h"
#include "game/menus/gifts/GiftBubble.h"
#include "game/menus/gifts/GiftPreview.h"
#include "game/menus/gifts/GiftSystemBackButtonHandler.h"
#include "game/menus/gifts/GiftSystemCloseOnUnfocus.h"
#include "game/menus/gifts/ZDGiftItem.h"

static const ContentName<GiftSystemPanel> PrizeSound("SelectPrize", GameName::GiftSound);

void ClearScreenForGifts(bool hideShelfAtOnce) {
    ZDCameraManager::Instance()->DropAllObjects();
    if (auto popups = SharedGameCanvas::Instance) popups->HideAll();
    if (auto shelf = BottomMenu::Instance()) shelf->HideMenu(hideShelfAtOnce);
}

void GiftSystemPanel::Wake() {
    SceneSingleton::Wake();
    DrawSeed();
}

void GiftSystemPanel::Start() {
    Owner().Add<GiftSystemBackButtonHandler>();
    Owner().Add<GiftSystemCloseOnUnfocus>();
}

void GiftSystemPanel::OnDestroyed() {
    SceneSingleton::OnDestroyed();
    Hide();
}

void GiftSystemPanel::DrawSeed() { _seed = Chance().Between(1, 9998); }

bool GiftSystemPanel::ShowGiftScreen(int itemsCount) {
    if (IsVisible()) return false;
    auto gifts = ZDGiftItem::GetRandomGifts(itemsCount, _seed);
    if (gifts.empty()) return false;
    ClearScreenForGifts(true);
    _visibleHandle = Owner().Get<RefCountedVisibilityControl>()->GetShowHandle();
    quiet = RoomMuteBehaviour::GetHandle();
    SpawnElements(gifts);
    StartRoutine(AnimateBubbles());
    return true;
}

void GiftSystemPanel::SpawnElements(const std::vector<Ref<ZDGiftItem>>& gifts) {
    auto size = static_cast<float>(SizeUI);
    for (const auto& gift : gifts) {
        SceneObject& bubble = Copy(*UIGiftBlueprint, &Owner());
        bubble.Place().SetScale({0, 0, 0});
        bubble.Place().SetPosition({});
        bubble.Get<GiftBubble>()->Offer(*this, gift, static_cast<int>(_elements.size()));
        Ref<LayoutElement> element = _elements.emplace_back(bubble.Get<LayoutElement>());
        element->preferredWidth = element->preferredHeight = size;
    }
    // A row fills from a corner: only one that is exactly as wide as its bubbles has them in the middle.
    if (auto row = Owner().Get<LayoutGroup>()) {
        float width = static_cast<float>(gifts.size()) * (size + row->spacing.x) - row->spacing.x;
        Owner().Get<UIRectangle>()->SetSizeDelta({width, size});
    }
}

float GiftSystemPanel::OutElastic(float t) {
    return std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * std::numbers::pi_v<float> / 0.3f) + 1;
}

Routine GiftSystemPanel::AnimateBubbles() {
    co_await Seconds(ShowDelay);
    for (size_t i = 0; i < _elements.size(); ++i) {
        for (float p = 0; p < 1;) {
            p += ScaleSpeed * Clock::FrameTime;
            _elements[i]->Place().SetScale(Vec3{1, 1, 1} * OutElastic(p));
            co_await NextFrame();
        }
    }
}

Routine GiftSystemPanel::YPulse(Ref<Transform> button) {
    for (float p = 0; p < 1;) {
        p += 5 * Clock::FrameTime;
        float swell = 0.5f - std::abs(p - std::floor(p) - 0.5f);
        button->SetScale(Vec3{1, 1, 1} * (1 + 0.2f * swell * swell));
        co_await NextFrame();
    }
}

void GiftSystemPanel::PressedButton(ZDInterfaceButton& button, ZDGiftItem* gift) {
    StartRoutine(YPulse(&button.Place()));
    if (!gift) {
        Log::Error("Null gift!", this);
        return Hide();
    }
    gift->SetActive(true);
    _textures.emplace_back(
        ZDEPhotograf::TakePhotograf(GiftPreview::PhotoSize, GiftPreview::PhotoSize, gift->Owner(), true, 0, 0, 0));
    gift->SetActive(false);
    Ref<TexturePicture> image = button.Owner().Below<TexturePicture>(Inactive::Include);
    image->texture = _textures.back();
    image->SetEnabled(true);
}

void GiftSystemPanel::SecondClick(ZDInterfaceButton& button, ZDGiftItem* gift) {
    button.pointerDown.RemoveAllListeners();
    ZDSoundManager::Instance()->PlayGiftSound(PrizeSound);
    DrawSeed();
    if (gift) Log::Try([&] { gift->Unlock(button.PointerId(), {Vec2(button.Place().WorldPosition()), 0}); }, this);
    else Log::Error("Gift was null!!!!", this);
    Hide();
}

void GiftSystemPanel::Hide() {
    if (!IsVisible()) return;
    StopRoutines();
    _visibleHandle.Dispose();
    quiet.Dispose();
    for (const auto& element : std::exchange(_elements, {}))
        if (element) Destroy(&element->Owner());
    for (const auto& texture : std::exchange(_textures, {})) DestroyNow(texture);
}

void GiftSystemPanel::Describe(TypeBuilder<GiftSystemPanel>& type) {
    type.Name("Game", "GiftSystemPanel");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("UIGiftBlueprint", &GiftSystemPanel::UIGiftBlueprint);
    type.Field("SizeUI", &GiftSystemPanel::SizeUI);
    type.Field("ShowDelay", &GiftSystemPanel::ShowDelay);
    type.Field("ScaleSpeed", &GiftSystemPanel::ScaleSpeed);
    type.Method("ShowGiftScreen", &GiftSystemPanel::ShowGiftScreen);
    type.Method("Hide", &GiftSystemPanel::Hide);
    type.Method("IsVisible", &GiftSystemPanel::IsVisible);
}
template struct Registered<GiftSystemPanel>;
