#include <utility>
#include <vector>
#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/Falling.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Objects.h"

namespace {
void PutGloveOnHand(ZDSocket* glove, ZDSocket* hand) {
    if (!glove || !hand) return;
    glove->Place().SetAngles(hand->Place().Angles());
    glove->Place().SetPosition(hand->Place().Position());
}

/// On the mattress what a sleeper takes off would lie before her face.
void FallPastBed(ZDDraggableObject& thing, ZDDraggableObject& sleeper) {
    constexpr float Floor = 0.01f;
    Ref<ZDRoom> room = sleeper.Owner().Above<ZDRoom>();
    if (!room || !room->SaveHierarchy || thing.HaveASocketParent()) return;
    thing.IgnoreHeightInterval(thing.Physics()->Foot(), Floor, &sleeper);
    const Transform* bed = &sleeper.Place();
    while (bed->Parent() && bed->Parent() != &room->SaveHierarchy->Place()) bed = bed->Parent();
    if (!bed->Parent()) return;  // else it would fall through the floors of all rooms
    Kit::EachBelow<ZDPlacementCollider>(&bed->Owner(), Inactive::Include, [&](ZDPlacementCollider& mattress) {
        Falling::PassBy(thing, *mattress.Collider());
    });
}
}

// Handlers of the events may change the posture again: that change runs inside this one.
void ZDECharacterController::ChangeState(CharState newState, bool force) {
    if (!force && newState == _charState) return;
    switch (newState) {
    case CharState::Standing:
        visualData.ChangeToStand();
        if (_charState == CharState::Sleeping) EnableBody();
        ChangedToStand();
        break;
    case CharState::Sitting:
        visualData.ChangeToSit();
        if (_charState == CharState::Sleeping) EnableBody();
        ChangedToSit();
        break;
    case CharState::Sleeping:
        visualData.ChangeToSleep();
        DisableBody();
        ChangedToSleep();
        break;
    case CharState::None: break;
    }
    _charState = newState;
    ApplyPose(Inactive::Include);
    SetFaceRenderersPosition();
    OnStateChanged.Raise(_charState);
    PutGloveOnHand(socketData.gloveLeft, socketData.leftHand);
    PutGloveOnHand(socketData.gloveRight, socketData.rightHand);
    if (newState == CharState::Standing) FitSupportCollider();
    OutlineChanged();
}

void ZDECharacterController::ChangeToStanding() { ChangeState(CharState::Standing, true); }
void ZDECharacterController::ChangeToSit() { ChangeState(CharState::Sitting, true); }

void ZDECharacterController::ForceUpdatePositions() {
    ApplyPose(Inactive::Skip);
    ChangeState(_charState, true);
}

void ZDECharacterController::ApplyPose(Inactive hiddenFace) {
    Ref<ZDECharacterDataHolder> poses = ZDECharacterDataHolder::Instance();
    if (!poses) return;
    poses->GetData(this);
    MouthOffset(Owner().Below<ZDEEmotions>(hiddenFace));
}

void ZDECharacterController::FitSupportCollider() {
    Ref<ZDEShoes> shoes = WornIn<ZDEShoes>(socketData.shoes);
    DraggableObject()->Physics()->UpdateSupportCollider(shoes ? shoes->HeightBelowPicture() : 0);
}

// Other shoes are thinner or have wheels: the soles stay on the ground, and the doll above them moves.
void ZDECharacterController::StandOnSoles(Object* sender, ZDDraggableObject*) {
    if (_charState != CharState::Standing || As<ZDSocket>(sender)->isRestoring) return;
    Collider& support = *DraggableObject()->Physics()->SupportCollider();
    float before = support.Offset().y;
    FitSupportCollider();
    if (!draggableObject->isMoving && !draggableObject->HaveASocketParent() && !IsInMenu())
        SetWorldPositionY(WorldPositionY() + before - support.Offset().y);
}

// ---- falling asleep and waking up

void ZDECharacterController::DisableBody() {
    const CharacterSocketData& body = socketData;
    Ref<ZDEHat> hat = WornIn<ZDEHat>(body.hat);
    Ref<ZDSocket> hatToDrop = hat && hat->IsEnabled() && hat->discardWhenSleeping ? body.hat : nullptr;
    for (const Ref<ZDSocket>& socket :
         {body.leftHand, body.rightHand, hatToDrop, body.wig, body.mask, body.accesory, body.glasses, body.neck})
        if (socket) {
            const std::vector<Ref<ZDDraggableObject>> takenOff = socket->DraggablesList();
            socket->DiscardAll();
            for (const Ref<ZDDraggableObject>& each : takenOff)
                if (each) FallPastBed(*each, *DraggableObject());
        }

    if (body.mouth && bodyType != CharacterBodyType::Baby) {  // a baby sleeps with its dummy
        for (const Ref<ZDDraggableObject>& each : body.mouth->Owner().AllBelow<ZDDraggableObject>(Inactive::Include))
            if (each && !ZDEDataHolder::IsNamed(each, "Facial")) each->BeginDrop();  // cream stays on overnight
        body.mouth->SetCollider(false);
    }
    SetBodyAwake(false);
}

void ZDECharacterController::EnableBody() {
    if (socketData.mouth) socketData.mouth->SetCollider(true);
    SetBodyAwake(true);
}

void ZDECharacterController::SetBodyAwake(bool awake) {
    const CharacterSocketData& body = socketData;
    for (ZDSocket* socket :
         {body.leftHand, body.rightHand, body.hat, body.wig, body.mask, body.accesory, body.glasses, body.neck})
        if (socket) socket->Collider()->SetEnabled(awake);
    for (ZDSocket* underBlanket : {body.gloveLeft, body.gloveRight, body.outfit, body.shoes})
        if (underBlanket) underBlanket->SetActive(awake);
}

void ZDECharacterController::ChangedToSleep() {
    StopSleepSound();
    if (Ref<ZDAudioController> voice = SleepAudioController(); voice && Owner().IsActiveInHierarchy()) {
        voice->SetVolume(1);  // the last night faded it out
        voice->Play();
        fadeOutSoundRoutine = StartRoutine(voice->FadeOutWithDelay(3, 1));
    }
    OnSleep.Raise(this);
}

void ZDECharacterController::ChangedToSit() {
    StopSleepSound();
    OnSit.Raise(this);
}

void ZDECharacterController::ChangedToStand() {
    StopSleepSound();
    OnStand.Raise(this);
}

void ZDECharacterController::StopSleepSound() {
    if (sleepAudioController) sleepAudioController->Stop();
    StopRoutine(std::exchange(fadeOutSoundRoutine, {}));
}

Ref<ZDAudioController> ZDECharacterController::SleepAudioController() {
    Ref<ZDPoolManager> clips = ZDPoolManager::Instance();
    Ref<ZDSoundManager> sounds = ZDSoundManager::Instance();
    if (sleepAudioController || !clips || !sounds) return sleepAudioController;
    AudioClip* clip = gender == CharacterGender::Female     ? clips->sleepAudioGirl
                      : bodyType == CharacterBodyType::Baby ? clips->sleepAudioBaby
                                                            : clips->sleepAudioGeneral;
    sleepAudioController = sounds->ReserveVoice(clip, Place());
    if (sleepAudioController) sleepAudioController->SetLoop(true);
    return sleepAudioController;
}

void ZDECharacterController::SetSleepAudioController(ZDAudioController* voice) { sleepAudioController = voice; }
