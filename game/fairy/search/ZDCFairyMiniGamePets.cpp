#include "game/fairy/search/ZDCFairyMiniGamePets.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/fairy/search/ScreenPlace.h"
#include "game/fairy/search/ZDCFairyMiniGameBaseAnimations.h"
#include "game/fairy/search/ZDCFairyMiniGameMenu.h"
#include "game/fairy/search/ZDCFairyOwlMiniGame.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static constexpr int FoundPetOrder = 32010;

void ZDCFairyMiniGamePets::Wake() {
    ZDInteractive::Wake();
    spriteParent = isUnicorn ? Place().Parent()->Parent() : Place().Parent();
    clickGroup = Owner().Get<SortingGroup>();
    spriteGroup = (isUnicorn ? spriteParent->Children().front() : spriteParent.Get())->Owner().Get<SortingGroup>();
    clickSortingOrder = clickGroup->sortingOrder;
    spriteRendererSortingOrder = spriteGroup->sortingOrder;
}

void ZDCFairyMiniGamePets::SetTouchable(bool touchable) { Kit::Enable(Owner().Get<BoxCollider>(), touchable); }

void ZDCFairyMiniGamePets::SetOrders(int click, int sprite) {
    clickGroup->sortingOrder = click;
    spriteGroup->sortingOrder = sprite;
}

void ZDCFairyMiniGamePets::ShowUnicornPicture(bool shown) {
    if (isUnicorn) Kit::Enable(Place().Parent()->Owner().Get<SpriteRenderer>(), shown);
}

void ZDCFairyMiniGamePets::ResetMiniGame() {
    CancelCalls(&ZDCFairyMiniGamePets::HidePet);
    Tweens::Stop(&spriteParent->Owner());
    if (!defaultPositions.empty()) spriteParent->SetWorldPosition(Kit::AnyOf(defaultPositions));
    spriteParent->SetScale({1, 1, 1});
    SetOrders(clickSortingOrder, spriteRendererSortingOrder);
    SetTouchable(false);
    hasBeenFound = false;
    ShowUnicornPicture(false);
    Kit::Hide(&spriteParent->Owner());
}

// ---- peeping out

void ZDCFairyMiniGamePets::SpawnPet() {
    ShowUnicornPicture(false);
    hasBeenSpawned = true;
    StopRoutine(fadeAnimation);
    Kit::Tint(&spriteParent->Owner(), Kit::White);
    Kit::Show(&spriteParent->Owner());
    if (auto animation = spriteParent->Owner().Get<ZDCFairyMiniGameBaseAnimations>()) animation->PlayAnimation();
    CancelCalls(&ZDCFairyMiniGamePets::HidePet);
    CallLater(&ZDCFairyMiniGamePets::HidePet, 3);
}

void ZDCFairyMiniGamePets::HidePet() {
    SetTouchable(false);
    hasBeenSpawned = false;
    if (Owner().IsActiveInHierarchy()) fadeAnimation = StartRoutine(FadePet());
}

Routine ZDCFairyMiniGamePets::FadePet() {
    for (float t : Kit::Blend(1, Ease::OutSine)) {
        Kit::SetAlpha(&spriteParent->Owner(), 1 - t);
        co_await NextFrame();
    }
    if (auto game = Owner().Above<ZDCFairyOwlMiniGame>()) game->availablePets.push_back(this);
    Kit::Hide(&spriteParent->Owner());
}

// ---- found

void ZDCFairyMiniGamePets::OnPointerDown(Object*, Vec2) {
    if (!hasBeenFound) return BeFound();
    Tweens::Stop(&spriteParent->Owner(), "ScalingEffect");
    spriteParent->SetScale({scale, scale, scale});
}

void ZDCFairyMiniGamePets::BeFound() {
    Kit::PlaySound(hasBeenFoundSound);
    ShowUnicornPicture(true);
    hasBeenFound = true;
    SetOrders(FoundPetOrder, FoundPetOrder);
    Tweens::Start(&spriteParent->Owner(),
                  {.kind = TweenKind::ScaleTo, .to = Vec3{scale, scale, scale}, .ease = Ease::InQuad});
    FlyToCentre(1, true);
    CancelCalls(&ZDCFairyMiniGamePets::HidePet);
    OnFound.Raise(this);
}

void ZDCFairyMiniGamePets::FlyToCentre(float seconds, bool bringsMenu) {
    SetTouchable(false);
    Tweens::Start(&spriteParent->Owner(), {.to = ScreenPlace::InWorld(ScreenPlace::Centre),
                                           .time = seconds,
                                           .ease = Ease::InQuad,
                                           .then = {this, &ZDCFairyMiniGamePets::EnableBoxCollider, bringsMenu}});
}

void ZDCFairyMiniGamePets::EnableBoxCollider(bool bringsMenu) {
    SetTouchable(true);
    float small = scale - 0.1f;
    Tweens::Start(&spriteParent->Owner(), {.kind = TweenKind::ScaleTo,
                                           .to = Vec3{small, small, small},
                                           .time = 0.5f,
                                           .ease = Ease::Linear,
                                           .loop = TweenLoop::PingPong,
                                           .name = "ScalingEffect"});
    if (!bringsMenu) return;
    menu->SetActive(true);
    menu->MenuAppearance(true);
}

void ZDCFairyMiniGamePets::OnPointerHold(Object*, Vec2 position) {
    if (!hasBeenFound) return;
    spriteParent->SetWorldPosition({position.x, position.y, spriteParent->WorldPosition().z});
    if (Ref<SpriteRenderer> highlight = menu->GetClosestAnimal(spriteParent)) highlight->SetEnabled(true);
    else menu->SetAllWhiteToFalse();
}

void ZDCFairyMiniGamePets::OnPointerUp(Object*, Vec2) {
    menu->SetAllWhiteToFalse();
    if (!hasBeenFound || !Owner().Get<BoxCollider>()->IsEnabled()) return;  // still on its way to the centre
    if (!menu->AcceptAnimal(spriteParent)) return FlyToCentre(0.5f, false);
    OnPlaced.Raise(this);
    hasBeenSpawned = false;
    ResetMiniGame();
}

void ZDCFairyMiniGamePets::Describe(TypeBuilder<ZDCFairyMiniGamePets>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyMiniGamePets");
    type.Base<ZDInteractive>();
    type.Event("OnFound", &ZDCFairyMiniGamePets::OnFound);
    type.Event("OnPlaced", &ZDCFairyMiniGamePets::OnPlaced);
    type.Field("hasBeenFound", &ZDCFairyMiniGamePets::hasBeenFound);
    type.Field("hasBeenSpawned", &ZDCFairyMiniGamePets::hasBeenSpawned);
    type.Field("isUnicorn", &ZDCFairyMiniGamePets::isUnicorn);
    type.Field("scale", &ZDCFairyMiniGamePets::scale);
    type.Field("menu", &ZDCFairyMiniGamePets::menu);
    type.Field("hasBeenFoundSound", &ZDCFairyMiniGamePets::hasBeenFoundSound);
    type.Field("defaultPositions", &ZDCFairyMiniGamePets::defaultPositions);
    type.Method("SpawnPet", &ZDCFairyMiniGamePets::SpawnPet);
    type.Method("ResetMiniGame", &ZDCFairyMiniGamePets::ResetMiniGame);
    type.Method("EnableBoxCollider", &ZDCFairyMiniGamePets::EnableBoxCollider);
    type.Method("HidePet", &ZDCFairyMiniGamePets::HidePet);
}
template struct Registered<ZDCFairyMiniGamePets>;
