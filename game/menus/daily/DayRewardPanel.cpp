#include "game/menus/daily/DayRewardPanel.h"
#include "engine/content/ContentName.h"
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/RoomMuteBehaviour.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/menus/buttons/ZDButtonListPopup.h"
#include "game/menus/currency/Joys.h"
#include "game/menus/daily/ZDDayGiftItem.h"
#include "game/menus/gifts/GiftSystemPanel.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/runtime/texts/TranslationManager.h"

static const ContentName<DayRewardPanel> WindowSound("DailyWindow", GameName::GiftSound),
    PencilSound("PencilWrite", GameName::GiftSound), ButtonSound("DailyButton", GameName::GiftSound);

namespace {
constexpr float PlayBeforeFirstGift = 120;  // seconds

int TodayInYear() { return Date::Now().ToCalendar().dayOfYear; }

bool IsGiftScreenOpen() {
    auto screen = GiftSystemPanel::Instance();
    return screen && screen->IsVisible();
}

Ref<Button> ButtonOf(const DayRewardPanel::DayGift& gift) { return gift.dayImage->Owner().Get<Button>(); }

void ScaleTowards(Transform& place, float size, float share) {
    place.SetScale(Kit::Lerp(place.Scale(), Vec3{size, size, size}, share));
}
}

void DayRewardPanel::Start() {
    collectButton->OnClick.Add(this, &DayRewardPanel::GetDayReward);
    BackButtonHandler::Handler()->AddHandler(this, 100);
    if (Ref<ZDGameManager> game = ZDGameManager::Instance()) shouldNotShow.Add(game.Get(), &ZDGameManager::IsUnderWay);
    Place().SetScale({0, 0, 0});
    ZDSharing::Instance().onAfterLoad.Add(this, &DayRewardPanel::GiveCollectedDays);
    StartRoutine(YStart());
}

void DayRewardPanel::OnDestroyed() {
    if (auto keys = BackButtonHandler::Handler()) keys->RemoveHandler(this);
}

Routine DayRewardPanel::YStart() {
    while (!ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    auto cameras = ZDCameraManager::Instance();
    if (Collected() == 0) {
        co_await Seconds(PlayBeforeFirstGift);
        if (!ZDGeneralGameManager::Instance()->IsStartRoom(cameras->CurrentRoom())) BeginDailyGift();
    }
    cameras->onRoomChanged.Add(this, &DayRewardPanel::HandleRoomChanged);
}

// The number comes from a file or from the cloud.
int DayRewardPanel::Collected() const { return std::clamp(_currentDayValue->Value(), 0, Days); }

bool DayRewardPanel::IsNewDay() const { return _yearDay->Value() != TodayInYear(); }

bool DayRewardPanel::IsVisible() const { return _visibilityControl->IsVisible(); }

Ref<SceneObject> DayRewardPanel::ObjectOf(int day) const {
    int32_t number = Kit::At(gifts, day).item.ObjectID;
    Ref<ZDIdentifier> identifier;
    return number != 0 && ZDIdentifier::TrySlowFind(number, identifier) ? &identifier->Owner() : nullptr;
}

// The slot counts a day at once, the room is saved later and may be reset: what the count says is the child's.
void DayRewardPanel::GiveCollectedDays() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &DayRewardPanel::GiveCollectedDays);
    for (int day = 0; day < Collected(); ++day)
        if (Ref<SceneObject> object = ObjectOf(day))
            if (auto gift = object->Get<ZDDayGiftItem>()) gift->GiveSilently();
}

// ---- opening

void DayRewardPanel::HandleRoomChanged(RoomInformations* room) {
    if (ZDGeneralGameManager::Instance()->IsStartRoom(room)) Close();
    else if (!IsGiftScreenOpen()) BeginDailyGift();
}

bool DayRewardPanel::IsIgnoredPlace() const {
    for (const Scene* scene : Scenes::Loaded())
        for (const std::string& ignored : ignoredScenes) {
            Log::Info("scene.name " + scene->Name() + " compared with sceneName: " + ignored);
            if (scene->Name() == ignored) return true;
        }
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    return room && Kit::Contains(specialRoomsToIgnore, room->RoomName);
}

void DayRewardPanel::BeginDailyGift() {
    if (IsIgnoredPlace()) return;
    if (closeButton) closeButton->Owner().SetActive(false);
    if (!Owner().IsActiveInHierarchy()) return Log::Info("Day rewards are inactive!!");
    if (IsGiftScreenOpen() || shouldNotShow.Invoke() || !IsNewDay() || dayBegin || getDay || isGiving) return;
    if (Collected() < Days) dayBegin = StartRoutine(BeginDay(Collected()));
}

Routine DayRewardPanel::BeginDay(int day) {
    collectButton->OnClick.Remove(this, &DayRewardPanel::GetDayReward);
    co_await Seconds(1);
    while (!Fingers::All().empty()) co_await NextFrame();  // the window would take what they hold

    if (IsNewDay() && !shouldNotShow.Invoke()) {  // else the next room asks again
        ClearScreenForGifts(false);
        if (auto buttons = ZDUtilities::FindComponent<ZDButtonListPopup>()) buttons->HideInstant();
        if (auto screen = GiftSystemPanel::Instance()) screen->Hide();
        collectButton->interactable = true;
        SelectCurrentDay(day);
        ZDSoundManager::Instance()->PlayGiftSound(WindowSound);
        _visibleHandle = _visibilityControl->GetShowHandle();
        quiet = RoomMuteBehaviour::GetHandle();
        for (float p = 0.01f; p < 1;) {
            p += 2 * p * 5 * Clock::FrameTime;
            ScaleTowards(Place(), 1, p);
            co_await NextFrame();
        }
        co_await YCelebrateDay(&gifts.at(day).dayImage->Place());
        collectButton->OnClick.AddOnce(this, &DayRewardPanel::GetDayReward);
        ButtonOf(gifts.at(day))->OnClick.AddOnce(this, &DayRewardPanel::GetDayReward);  // today's gift is a button, too
        if (closeButton) closeButton->Owner().SetActive(true);
    }
    dayBegin = {};
}

Routine DayRewardPanel::YCelebrateDay(Ref<Transform> picture) {
    Kit::SpawnEffect(particle, picture->WorldPosition());
    picture->SetIndex(static_cast<int>(picture->Parent()->Children().size()) - 1);
    for (float p = 0; p < 1;) {
        p = std::min(p + Clock::FrameTime + p / 5, 1.f);
        ScaleTowards(*picture, 2, p);
        picture->SetAngles({0, 0, p * 360});
        co_await NextFrame();
    }
    ZDCameraManager::Instance()->DropAllObjects();
    co_await Seconds(1.4f);

    ZDSoundManager::Instance()->PlayGiftSound(PencilSound);
    for (float p = 0; p < 1;) {
        p += 5 * Clock::FrameTime;
        ScaleTowards(*picture, 1, p);
        co_await NextFrame();
    }
}

void DayRewardPanel::SelectCurrentDay(int day) {
    for (int i = 0; i < Kit::Count(gifts); ++i) {  // the later ones too: a tester begins the week again
        Kit::Show(gifts[i].coverObject, i > day);
        Kit::Show(gifts[i].prize, i <= day);
        Kit::Show(gifts[i].checkedObject, i < day);
        ButtonOf(gifts[i])->OnClick.Remove(this, &DayRewardPanel::GetDayReward);
    }
    for (auto& [label, text] : std::exchange(restoreText, {})) label->text = text;
    for (auto& [image, sprite] : std::exchange(restoreImage, {})) image->sprite = sprite;

    const DayGift& today = gifts.at(day);
    if (day < Days - 1) restoreImage.emplace_back(today.dayImage, std::exchange(today.dayImage->sprite, Day));
    restoreText.emplace_back(today.currentDayText, today.currentDayText->text);
    if (std::string text; TranslationManager::GetDataFromKey(todayTextKey, text)) today.currentDayText->text = text;
}

// ---- collecting and closing

void DayRewardPanel::GetDayReward() {
    int day = Collected();
    if (!collectButton->interactable || getDay || day == Days) return;
    ZDSoundManager::Instance()->PlayGiftSound(ButtonSound);
    collectButton->interactable = false;
    getDay = StartRoutine(YGetDay(day));
    OnDailyGiftCollected.Raise(std::to_string(day + 1));
}

Routine DayRewardPanel::YGetDay(int day) {
    if (Ref<SceneObject> object = ObjectOf(day)) {
        object->SetActive(true);
        isGiving = true;
        if (auto gift = object->Get<ZDDayGiftItem>()) Log::Try([&] { gift->AllocateGift(); }, gift);
        isGiving = false;
        Joys::Celebrate(object->Place().WorldPosition());
    }
    _currentDayValue->SetValue(day + 1);
    _yearDay->SetValue(TodayInYear());
    OnGiftRecived.Raise();

    for (float p = 0; p <= 1;) {
        p += 3 * Clock::FrameTime;
        ScaleTowards(Place(), 0, p);
        co_await NextFrame();
    }
    CloseDailyRewardPopup();
}

void DayRewardPanel::CloseDailyRewardPopup() {
    collectButton->Owner().SetActive(true);
    Close();
}

void DayRewardPanel::Close() {
    Place().SetScale({0, 0, 0});
    _visibleHandle.Dispose();
    quiet.Dispose();
    StopRoutine(std::exchange(dayBegin, {}));
    StopRoutine(std::exchange(getDay, {}));
}

void DayRewardPanel::DayGift::Describe(TypeBuilder<DayRewardPanel::DayGift>& type) {
    type.Name("Game", "DayRewardPanel+DayGift");
    type.Field("checkedObject", &DayRewardPanel::DayGift::checkedObject);
    type.Field("coverObject", &DayRewardPanel::DayGift::coverObject);
    type.Field("prize", &DayRewardPanel::DayGift::prize);
    type.Field("currentDayText", &DayRewardPanel::DayGift::currentDayText);
    type.Field("dayImage", &DayRewardPanel::DayGift::dayImage);
    type.Field("item", &DayRewardPanel::DayGift::item);
}
template struct Registered<DayRewardPanel::DayGift>;

void DayRewardPanel::Describe(TypeBuilder<DayRewardPanel>& type) {
    type.Name("Game", "DayRewardPanel");
    type.Base<Component, IHandleBackButton>();
    type.NeverSaved();
    type.Field("gifts", &DayRewardPanel::gifts);
    type.Field("collectButton", &DayRewardPanel::collectButton);
    type.Field("closeButton", &DayRewardPanel::closeButton);
    type.Field("Day", &DayRewardPanel::Day);
    type.Field("todayTextKey", &DayRewardPanel::todayTextKey);
    type.Field("particle", &DayRewardPanel::particle);
    type.Field("ignoredScenes", &DayRewardPanel::ignoredScenes);
    type.Field("specialRoomsToIgnore", &DayRewardPanel::specialRoomsToIgnore);
    type.Field("_currentDayValue", &DayRewardPanel::_currentDayValue);
    type.Field("_yearDay", &DayRewardPanel::_yearDay);
    type.Field("_visibilityControl", &DayRewardPanel::_visibilityControl);
    type.Event("OnDailyGiftCollected", &DayRewardPanel::OnDailyGiftCollected);
    type.Method("BeginDailyGift", &DayRewardPanel::BeginDailyGift);
    type.Method("GetDayReward", &DayRewardPanel::GetDayReward);
    type.Method("CloseDailyRewardPopup", &DayRewardPanel::CloseDailyRewardPopup);
    type.Method("IsNewDay", &DayRewardPanel::IsNewDay);
    type.Method("IsVisible", &DayRewardPanel::IsVisible);
}
template struct Registered<DayRewardPanel>;
