#include "game/characters/pets/ZDEPetController.h"
#include <algorithm>
#include <array>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetDataHolder.h"
#include "game/core/objects/SaveFlags.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Holders.h"

// A pet's life and posture, and how it answers fingers and sockets. ZDEPetControllerLooks.cpp has eyes, dirt, foam
// and dye, ZDEPetControllerParking.cpp the shelf.

namespace {
constexpr float SeatedSlothHead = -0.166f;

bool IsSeatForPets(const ZDSocket& socket) {
    static constexpr std::array<std::string_view, 6> seats{"Default\\CharSitArea", "Pets\\PetSitArea",
                                                           "Pets\\PetSit_Dog",     "Pets\\PetSit_Cat",
                                                           "Pets\\PetSit_Hamster", "Pets\\PetSit_Bird"};
    return Kit::IsHand(&socket) || std::ranges::find(seats, socket.socketTag.name) != seats.end();
}
}

void ZDEPetController::Wake() {
    ZDInteractive::Wake();
    UseOutlineAsPickCollider();
    BecomeAnew(_charState);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEPetController::EndFades);
    if (!ZDSharing::Instance().IsLoading) isMuddy = standDirtPattern && Chance().Below(0, 2) == 1 && !IsDressed();
    if (isMuddy) SetDirtPatterns();
}

// The pose data gives the polygon its shape, also after a load: saves do not hold it.
void ZDEPetController::UseOutlineAsPickCollider() {
    ZDPhysics& physics = *DraggableObject()->Physics();
    DestroyNow(physics.DraggableCollider());
    PolygonCollider& outline = Owner().Add<PolygonCollider>();
    outline.SetTrigger(true);
    outline.hideFlags = NotSavedFlags;
    physics.SetDraggableCollider(&outline);
}

void ZDEPetController::OnEnabled() {
    EndFades();  // they stood still meanwhile
    if (DraggableObject()->HaveASocketParent()) EnterSocketAgain();
    else Become(CharState::Standing);
    CancelBlink();  // it went on while the pet was hidden
    OpenEyes();
}

// The socket hooks did not come while the pet was switched off.
void ZDEPetController::EnterSocketAgain() {
    Ref<ZDSocket> socket = draggableObject->HoldingSocket();
    Ref<ZDSensitiveTargetBase> target =
        Place().Parent() ? Place().Parent()->Owner().Get<ZDSensitiveTargetBase>() : nullptr;
    ZDSocketTag tag =
        draggableObject->CurrentSocketTag() ? *draggableObject->CurrentSocketTag() : ZDSocketTag(socket->socketTag, {});
    socket->Remove(draggableObject);
    if (socket->TakeBack(draggableObject, tag, target)) return;
    Become(CharState::Standing);
    draggableObject->BeginDrop();
}

void ZDEPetController::Start() { gap.Make(Owner()); }

void ZDEPetController::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    gap.Remove();
}

Ref<ZDDraggableObject> ZDEPetController::DraggableObject() {
    if (!draggableObject) Fill(draggableObject);
    return draggableObject;
}
void ZDEPetController::SetDraggableObject(ZDDraggableObject* draggable) { draggableObject = draggable; }

// ---- posture

void ZDEPetController::ChangeState(CharState new_state, bool force, bool isReceiving) {
    if (!force && new_state == _charState) return;
    _charState = new_state;
    if (socketData.mouth) socketData.mouth->SetCollider(new_state != CharState::Sleeping);
    if (bool sits = new_state == CharState::Sitting; sits || new_state == CharState::Standing) {
        if (sits) Place().SetScale({1, 1, 1});
        sits ? visualData.ChangeToSit() : visualData.ChangeToStand();
        EnableBody();
        sits ? ChangedToSit() : ChangedToStand();
        if (bodyType == PetBodyType::Sloth)
            for (const Ref<SpriteRenderer>& layer : visualData.headRenderers)
                layer->Place().SetPosition({0, sits ? SeatedSlothHead : 0, 0});
        if (_dirtPatterns) SetDirtPatterns();
    }
    if (Ref<ZDEPetDataHolder> poses = ZDEPetDataHolder::InstanceOrAsset(); poses && !editSession)
        poses->GetData(this, isReceiving);
    OnStateChanged.Raise(_charState);
}

void ZDEPetController::ChangeToStanding() { BecomeAnew(CharState::Standing); }
void ZDEPetController::ChangeToSit() { BecomeAnew(CharState::Sitting); }
void ZDEPetController::ChangedToStand() { OnStand.Raise(this); }
void ZDEPetController::ChangedToSit() { OnSit.Raise(this); }
void ZDEPetController::ChangedToSleep() { OnSleep.Raise(this); }

void ZDEPetController::ForceUpdatePositions() {
    if (Ref<ZDEPetDataHolder> poses = ZDEPetDataHolder::InstanceOrAsset()) poses->GetData(this, true);
    BecomeAnew(_charState);
}

void ZDEPetController::EnableBody() { SetBodyActive(true); }
void ZDEPetController::DisableBody() { SetBodyActive(false); }

void ZDEPetController::SetBodyActive(bool active) {
    for (ZDSocket* socket : {socketData.outfit, socketData.shoesBack, socketData.shoesFront})
        if (socket) socket->SetActive(active);
}

// ---- fingers

void ZDEPetController::OnPressed(Object*, Vec2) {
    OnPointerDownEvent.Raise(this);
    gestures.Begin(*this, *DraggableObject(), OnHoldNotMovedEvent);
    if (Ref<ZDEPetDataHolder> voices = ZDEPetDataHolder::Instance()) voices->PlayPickupSound(this);
}

void ZDEPetController::OnTapped(Object*, Vec2) {
    gestures.Tap(*this, OnDoubleClickEvent);
    OnPointerUpEvent.Raise(this);
}

void ZDEPetController::OnPointerDown(Object*, Vec2 position) {
    holdXPos = position.x;
    TakeOffShelf();
    Become(CharState::Standing);
    CheckMenu();
}

// The bird is drawn facing left, all others facing right. Who sits looks ahead.
void ZDEPetController::LookTo(bool left) {
    const bool mirrored = _charState != CharState::Sitting && left != (bodyType == PetBodyType::Bird);
    Place().SetScale({mirrored ? -1.f : 1.f, 1, 1});
}

void ZDEPetController::OnPointerDrag(Object*, Vec2 position) {
    if (_charState == CharState::Sitting) LookTo(false);
    else LookTo(position.x < std::exchange(holdXPos, position.x));
    CheckMenu();
}

void ZDEPetController::OnPointerUp(Object*, Vec2) {
    Place().SetScale({1, 1, 1});
    if (DraggableObject()->DoNotHaveASocketParent()) Become(CharState::Standing);
    gap.Close(Owner());
    OnPointerUpEvent.Raise(this);
}

// ---- seats, beds and hands

// The outline stays as it is, or the pet would lose the seat by sitting down.
void ZDEPetController::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if (IsSeatForPets(*socket) && socket->CanRecieve(DraggableObject())) ChangeState(CharState::Sitting);
}

void ZDEPetController::OnOverSocketExit(Object*, ZDSocket* socket) {
    ZDSocket* current = DraggableObject()->CurrentSocketParent();
    if (!current || current == socket) Become(CharState::Standing);
}

void ZDEPetController::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (IsSeatForPets(*socket)) {
        Become(CharState::Sitting);
        socket->SortCharacters();
    }
    if (RightPlace::IsBed(*socket)) {
        Become(CharState::Sleeping);
        LieLevel(*socket);
    }
    if (!Kit::IsHand(socket)) return;
    character = socket->Owner().Above<ZDECharacterController>();
    if (!character) return;
    character->OnBecameVisible.AddOnce(this, &ZDEPetController::HandleVisible);
    character->OnBecameInvisible.AddOnce(this, &ZDEPetController::HandleInvisible);
    character->onManualAddToMenu.AddOnce(this, &ZDEPetController::HandleManualAdd);
    if (!socket->isRestoring) playSound();
}

// In a bed that is seen from the side, the pillow is turned for dolls, who lie on their backs. Pets are drawn with the
// head on the right, and most pillows lie on the left.
void ZDEPetController::LieLevel(const ZDSocket& pillow) {
    const ZDSocketTag* tag = DraggableObject()->CurrentSocketTag();
    const float turn = pillow.WorldRotation();
    if (!tag || turn == 0) return;
    SetWorldPosition(pillow.WorldPosition() + tag->offset);
    SetWorldRotation(0);
    if (turn > 0 && turn < 180) DraggableObject()->Sprites()->SetMirror(FlipDirection::FlipX);
}

void ZDEPetController::OnRemovedFromSocket(Object*, ZDSocket*) {
    Ref<ZDECharacterController> holder = std::exchange(character, nullptr);
    if (!holder) return;
    holder->OnBecameVisible.Remove(this, &ZDEPetController::HandleVisible);
    holder->OnBecameInvisible.Remove(this, &ZDEPetController::HandleInvisible);
    holder->onManualAddToMenu.Remove(this, &ZDEPetController::HandleManualAdd);
    stopSound();
}

// Its seat has thrown it out, or the doll that held it fell asleep.
void ZDEPetController::OnAir(Object*) { Become(CharState::Standing); }

// ---- its voice in a doll's hand

Ref<AudioSource> ZDEPetController::HandVoice() {
    Ref<ZDEPetDataHolder> voices = ZDEPetDataHolder::Instance();
    const ZDEPetDataHolder::PetSettings* settings = voices ? voices->GetPetSettings(this) : nullptr;
    Ref<ZDAudioController> voice = settings ? ac.Prepare(*this, settings->handSound) : nullptr;
    if (!voice) return nullptr;
    voice->SetLoop(true);
    return voice->Source();
}

void ZDEPetController::playSound() {
    Ref<AudioSource> voice = HandVoice();
    if (!voice || voice->IsPlaying()) return;
    if (voice->Position() != 0) voice->Resume();
    else ac.Loop(*this, voice->Clip());
    CallLater(&ZDEPetController::stopSound, ZDEPetDataHolder::Instance()->soundInHandDuration);
}

void ZDEPetController::pauseSound() {
    if (!ac.IsPlaying()) return;
    HandVoice()->Pause();
    CancelCalls(&ZDEPetController::stopSound);
}

void ZDEPetController::stopSound() {
    CancelCalls(&ZDEPetController::stopSound);  // it would cut the sound short in the next hand
    ac.Stop();
}

void ZDEPetController::HandleVisible(Object*) { playSound(); }
void ZDEPetController::HandleInvisible(Object*) { pauseSound(); }
void ZDEPetController::HandleManualAdd(Object*) { pauseSound(); }

void ZDEPetController::Describe(TypeBuilder<ZDEPetController>& type) {
    using Self = ZDEPetController;
    type.Name("Game", "Zandrel.Extensions.ZDEPetController");
    type.Base<ZDInteractive>();
    type.Field("colorShades", &Self::colorShades);
    type.Event("OnStateChanged", &Self::OnStateChanged);
    type.Event("OnSleep", &Self::OnSleep);
    type.Event("OnSit", &Self::OnSit);
    type.Event("OnStand", &Self::OnStand);
    type.Event("OnPointerDownEvent", &Self::OnPointerDownEvent);
    type.Event("OnPointerUpEvent", &Self::OnPointerUpEvent);
    type.Event("OnDoubleClickEvent", &Self::OnDoubleClickEvent);
    type.Event("OnHoldNotMovedEvent", &Self::OnHoldNotMovedEvent);
    type.Event("OnChangeColor", &Self::OnChangeColor);
    type.Field("bodyType", &Self::bodyType);
    type.Field("visualData", &Self::visualData);
    type.Field("socketData", &Self::socketData);
    type.Field("mouthOffset", &Self::mouthOffset);
    type.Field("hatOffset", &Self::hatOffset);
    type.Field("sitDirtPattern", &Self::sitDirtPattern);
    type.Field("standDirtPattern", &Self::standDirtPattern);
    type.Field("forcedHidden", &Self::forcedHidden);
    type.Field("editSession", &Self::editSession);
    type.Field("_charState", &Self::_charState);
    type.Field("isMuddy", &Self::isMuddy);
    type.Method("charState", &Self::charState);
    type.Method("ChangeState", &Self::ChangeState);
    type.Method("ChangeToStanding", &Self::ChangeToStanding);
    type.Method("ChangeToSit", &Self::ChangeToSit);
    type.Method("ChangedToStand", &Self::ChangedToStand);
    type.Method("ChangedToSit", &Self::ChangedToSit);
    type.Method("ChangedToSleep", &Self::ChangedToSleep);
    type.Method("ForceUpdatePositions", &Self::ForceUpdatePositions);
    type.Method("EnableBody", &Self::EnableBody);
    type.Method("DisableBody", &Self::DisableBody);
    type.Method("playSound", &Self::playSound);
    type.Method("pauseSound", &Self::pauseSound);
    type.Method("stopSound", &Self::stopSound);
    type.Method("OpenEyes", &Self::OpenEyes);
    type.Method("CloseEyes", &Self::CloseEyes);
    type.Method("OpenCharacterEyes", &Self::OpenCharacterEyes);
    type.Method("CloseCharacterEyes", &Self::CloseCharacterEyes);
    type.Method("SetDirtPatterns", &Self::SetDirtPatterns);
    type.Method("ResetDirtPatterns", &Self::ResetDirtPatterns);
    type.Method("hasShampooPS", &Self::hasShampooPS);
    type.Method("addShampoo", &Self::addShampoo);
    type.Method("removeShampooPS", &Self::removeShampooPS);
    type.Method("ForceUpdateSprites", &Self::ForceUpdateSprites);
    type.Method("ApplyPatterns", &Self::ApplyPatterns);
    type.Method("ResetPatterns", &Self::ResetPatterns);
    type.Method("Dye", &Self::Dye);
    type.Method("UnDye", &Self::UnDye);
    type.Method("ResetDye", &Self::ResetDye);
    type.Method("VisibilityStatusChanged", &Self::VisibilityStatusChanged);
    type.Method("PullOutFromMenu", &Self::PullOutFromMenu);
    type.Method("IsInMenu", &Self::IsInMenu);
    type.Method("IsReadyToGoInMenu", &Self::IsReadyToGoInMenu);
    type.Method("SaveState", &Self::SaveState);
    type.Method("RestoreState", &Self::RestoreState);
    type.Method("HideCharacter", &Self::HideCharacter);
    type.Method("ShowCharacter", &Self::ShowCharacter);
}
template struct Registered<ZDEPetController>;
