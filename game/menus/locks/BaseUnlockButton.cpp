#include "game/menus/locks/BaseUnlockButton.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/Luggage.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"

namespace {
bool IsVisitor(const Component& thing) {
    Ref<ZDShareItem> share = thing.Owner().Get<ZDShareItem>();
    return share && !share->shareInformations.BelongToThisGame();
}
}

const std::string& BaseUnlockButton::InitialGame() {
    if (_initialGame.empty()) _initialGame = Device::Current().app;
    return _initialGame;
}

bool BaseUnlockButton::CheckInitialGame() { return InitialGame() == Device::Current().app; }

bool BaseUnlockButton::ShouldBeUnlocked() const { return objectTag && objectTag->IsUnlocked(); }

bool BaseUnlockButton::CanInteract() const { return Device::Current().network != "none"; }

void BaseUnlockButton::Start() {
    if (!objectTag) {
        Log::Error("Null objectTag, destroying!", this);
        return Place().SetScale({0, 0, 0});
    }
    Fill(clickable);
    Fill(spriteState);
    nextLook = Clock::Now() + SecondsBetweenLooks;
    objectTag->OnUnlockedStatusChanged.Add(this, &BaseUnlockButton::DoRefresh);
    RefreshInteractState();
    if (auto cameras = ZDCameraManager::Instance()) cameras->onRoomChanged.Add(this, &BaseUnlockButton::RoomChanged);
    if (ShouldBeUnlocked()) {
        isUnlocked = true;
        MoveButtonBackAndUnlock();
    } else if (!isUnlocked) {  // else its time has ended since the save, and it is locked now
        MoveButtonAndLock(true);
    }
    clickable->OnPointerDown.Add(this, &BaseUnlockButton::Clicked);
    if (Ref<ZDDraggableObject> thing = Thing())
        for (const Ref<ZDSocket>& place : thing->Owner().AllBelow<ZDSocket>(Inactive::Include))
            place->CanReceive.Add(this, &BaseUnlockButton::MayTake);
}

void BaseUnlockButton::RefreshState() {
    bool open = ShouldBeUnlocked();
    OnUnlockedStateChanged.Raise(open);
    if (open) return Unlock(!isUnlocked);
    LockWhenLetGo();
}

// Doors that were shut when the game was saved shut before the first look, or what falls down then would lie behind
// them.
void BaseUnlockButton::Update() {
    if (!Clock::Reached(nextLook)) return;
    nextLook = Clock::Now() + SecondsBetweenLooks;
    LockWhenLetGo();
}

// Whatever its time: nothing leaves the finger that carries it, or the hand that holds it.
void BaseUnlockButton::LockWhenLetGo() {
    if (!objectTag || ShouldBeUnlocked() || !(isUnlocked || IsAtLarge()) || IsCarried()) return;
    isUnlocked = false;
    Lock();
}

// Another device, where she is free, may have told where she sits. What visits from another game is locked there.
bool BaseUnlockButton::IsAtLarge() const {
    Ref<ZDECharacterController> doll = Character();
    return doll && !IsVisitor(*doll) && BottomMenu::Instance() && !doll->IsInMenu();
}

void BaseUnlockButton::Lock() {
    Ref<ZDDraggableObject> thing = Thing();
    Ref<ZDECharacterController> doll = Character();
    if (thing && !IsVisitor(*thing)) {
        if (doll) doll->SendToShelf();
        else Luggage::Withdraw(*thing);
    }
    MoveButtonAndLock(true);
}

// A load gives her back what she had.
bool BaseUnlockButton::MayTake(ZDSocket* socket, ZDDraggableObject* draggable) {
    Ref<ZDDraggableObject> thing = Thing();
    return isUnlocked || socket->isRestoring || !thing || !ZDUtilities::IsChildOf(*socket, *thing) ||
           Luggage::IsOwn(*draggable, *thing);
}

void BaseUnlockButton::RefreshInteractState() {
    isInteractable = CanInteract();
    ShowPicture();
}

// Hidden it has none: its thing would be measured with it, and be touched beside its own picture.
void BaseUnlockButton::ShowPicture() {
    const bool isShown = Place().Scale() != Vec3{};
    spriteState->sprite = !isShown ? nullptr : CanInteract() ? availableSprite : grayedSprite;
}

void BaseUnlockButton::Unlock(bool showParticle) {
    if (showParticle) {
        PlayParticleEffect();
        if (!_controller || !_controller->IsPlaying())
            _controller = ZDSoundManager::Instance()->Play(characterUnlockSound);
    }
    MoveButtonBackAndUnlock();
    isUnlocked = true;
}

// The particles go to the parent, because the button is about to shrink to nothing.
void BaseUnlockButton::PlayParticleEffect() {
    auto effect = Owner().Below<ZDEInstantiateParticleSystem>();
    Ref<ParticleSystem> particles = effect ? effect->ParticleSystem() : nullptr;
    if (!particles) return;
    Kit::NeverSave(&particles->Owner());
    particles->Place().SetParent(Place().Parent(), Keep::Local);
    particles->Place().SetWorldPosition(WorldPosition3());
    Kit::RestartEffect(effect);
}

Ref<ZDDraggableObject> BaseUnlockButton::Thing() const {
    return Place().Parent() ? Place().Parent()->Owner().Get<ZDDraggableObject>() : nullptr;
}

Ref<ZDECharacterController> BaseUnlockButton::Character() const {
    return Place().Parent() ? Place().Parent()->Owner().Get<ZDECharacterController>() : nullptr;
}

bool BaseUnlockButton::IsCarried() const {
    Ref<ZDDraggableObject> own = Thing();
    return (own && Kit::IsInHand(*own)) ||
           std::ranges::any_of(ZDCameraManager::Instance()->GetCurrentObjects(), [this](const Ref<IInput>& held) {
               auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get());
               return thing && ZDUtilities::IsChildOf(*this, *thing);
           });
}

void BaseUnlockButton::MoveButtonAndLock(bool) {
    if (auto doll = Character(); doll && isAtCharacterFeetPosition) {
        float x = doll->visualData.bodyRenderer->Place().WorldPosition().x;
        Place().SetWorldPosition({x, doll->socketData.shoes->WorldPositionY(), 0});
    } else {
        Place().SetPosition(customLocalPosition);
    }
    SetParentTouchable(false);
    ShowButton(true);
}

void BaseUnlockButton::MoveButtonBackAndUnlock() {
    if (auto doll = Character(); doll && std::exchange(shouldMoveToMenu, false))
        if (auto share = doll->Owner().Get<ZDShareItem>()) share->UpdateCurrentGame();
    ShowButton(false);
    SetParentTouchable(true);
}

void BaseUnlockButton::ShowButton(bool shown) {
    Kit::Enable(Owner().Below<BoxCollider>(Inactive::Include), shown);
    Place().SetScale(shown ? Vec3{1, 1, 1} : Vec3{0, 0, 0});
    ShowPicture();
}

// A preview copies the lock with the thing. It stays as it is, or what falls off the doll would lie down on it.
void BaseUnlockButton::SetParentTouchable(bool touchable) {
    Ref<ZDDraggableObject> thing = Thing();
    if (thing && !Previews::IsPreview(thing->Owner())) Kit::Enable(thing->Physics()->DraggableCollider(), touchable);
}

void BaseUnlockButton::Describe(TypeBuilder<BaseUnlockButton>& type) {
    type.Name("Game", "BaseUnlockButton");
    type.Base<ZDBehaviour>();
    type.Field("_initialGame", &BaseUnlockButton::_initialGame);
    type.Field("isUnlocked", &BaseUnlockButton::isUnlocked);
    type.Field("objectTag", &BaseUnlockButton::objectTag);
    type.Field("shouldMoveToMenu", &BaseUnlockButton::shouldMoveToMenu);
    type.Field("availableSprite", &BaseUnlockButton::availableSprite);
    type.Field("grayedSprite", &BaseUnlockButton::grayedSprite);
    type.Field("isAtCharacterFeetPosition", &BaseUnlockButton::isAtCharacterFeetPosition);
    type.Field("customLocalPosition", &BaseUnlockButton::customLocalPosition);
    type.Field("characterUnlockSound", &BaseUnlockButton::characterUnlockSound);
    type.Field("isInteractable", &BaseUnlockButton::isInteractable);
    type.Event("OnUnlockedStateChanged", &BaseUnlockButton::OnUnlockedStateChanged);
    type.Method("RefreshState", &BaseUnlockButton::RefreshState);
}
template struct Registered<BaseUnlockButton>;
