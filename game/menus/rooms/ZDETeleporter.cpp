#include "game/menus/rooms/ZDETeleporter.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoomNavigator.h"

void ZDETeleporter::Start() {
    left->OnPointerDown.Add(this, &ZDETeleporter::HandleLeftDown);
    right->OnPointerDown.Add(this, &ZDETeleporter::HandleRightDown);
    teleporterClick->OnPointerDown.Add(this, &ZDETeleporter::HandleTeleport);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDETeleporter::Cancel);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDETeleporter::RoomChanged);
    ZDGameManager::Instance()->isUnderWay.Add(this, &ZDETeleporter::IsLeaving);
    ac = ZDSoundManager::Instance()->BorrowVoice(teleportSound, Place());
    if (ac) ac->SetLockZToCamera(true);
    if (animationIsPlaying) StartRoutine(YFinishStoredTrip());
}

SceneObject& ZDETeleporter::Destination() const { return sprites->Children().at(static_cast<size_t>(curr))->Owner(); }

void ZDETeleporter::Select(int step) {
    int count = static_cast<int>(sprites->Children().size());
    Destination().Get<SpriteRenderer>()->SetEnabled(false);
    curr = (curr + step + count) % count;
    Destination().Get<SpriteRenderer>()->SetEnabled(true);
}

void ZDETeleporter::HandleTeleport(Object*, Vec2) {
    if (spacePodInteriorSock->Count() == 0) return;
    if (animationIsPlaying) return Cancel();
    animationSprites->Owner().SetActive(true);
    StartRoutine(PlayAnimation());
    if (ac) ac->Play();
}

void ZDETeleporter::SetOccupantTouchable(bool touchable) {
    if (Ref<ZDDraggableObject> occupant = spacePodInteriorSock->FirstChild())
        occupant->Physics()->DraggableCollider()->SetEnabled(touchable);
}

void ZDETeleporter::DisableAllAnimation() {
    for (size_t i = 0; i < animationSprites->Children().size(); ++i)
        animationSprites->Children()[i]->Owner().SetActive(false);
}

// A rider who is out of view goes to the shelf, and the camera would arrive without it.
void ZDETeleporter::RoomChanged(RoomInformations*) { Cancel(); }

void ZDETeleporter::Cancel() {
    if (!std::exchange(animationIsPlaying, false)) return;
    StopRoutines();
    if (ac) ac->Stop();
    SetOccupantTouchable(true);
    DisableAllAnimation();
}

Routine ZDETeleporter::PlayAnimation() {
    animationIsPlaying = true;
    SetOccupantTouchable(false);
    for (size_t i = 0; i < animationSprites->Children().size(); ++i) {
        Ref<SceneObject> frame = &animationSprites->Children()[i]->Owner();
        frame->SetActive(true);
        co_await Seconds(animSpeed);
        frame->SetActive(false);
    }
    animationSprites->Owner().SetActive(false);
    Finish();
}

// Sockets start last: only after this frame's starts does the pod know who sits in it.
Routine ZDETeleporter::YFinishStoredTrip() {
    DisableAllAnimation();
    co_await EndOfFrame();
    Finish();
}

void ZDETeleporter::Finish() {
    ZDECharacterController::FetchPassengers(*spacePodInteriorSock);
    SetOccupantTouchable(true);  // also one whom the arrival socket will refuse
    Ref<ZDDraggableObject> occupant = spacePodInteriorSock->FirstChild();
    spacePodInteriorSock->DiscardAll();
    if (occupant) Destination().Below<ZDSocket>()->Receive(occupant);
    animationIsPlaying = false;
    Destination().Below<ZDRoomNavigator>()->ChangeRoomLikeATap();
}

void ZDETeleporter::Describe(TypeBuilder<ZDETeleporter>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDETeleporter");
    type.Base<ZDBehaviour>();
    type.Field("spacePodInteriorSock", &ZDETeleporter::spacePodInteriorSock);
    type.Field("sprites", &ZDETeleporter::sprites);
    type.Field("teleporterClick", &ZDETeleporter::teleporterClick);
    type.Field("animSpeed", &ZDETeleporter::animSpeed);
    type.Field("animationSprites", &ZDETeleporter::animationSprites);
    type.Field("left", &ZDETeleporter::left);
    type.Field("right", &ZDETeleporter::right);
    type.Field("curr", &ZDETeleporter::curr);
    type.Field("teleportSound", &ZDETeleporter::teleportSound);
    type.Field("animationIsPlaying", &ZDETeleporter::animationIsPlaying);
}
template struct Registered<ZDETeleporter>;
