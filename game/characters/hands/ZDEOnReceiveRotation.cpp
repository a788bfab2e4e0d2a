#include "game/characters/hands/ZDEOnReceiveRotation.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Maths.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

// A socket that starts with the thing in it receives it after this, which starts the rocking again after a load.
void ZDEOnReceiveRotation::Start() {
    FillFromCildren(ps);
    if (std::exchange(isRotating, false)) Place().SetAngles({});
    StopRoutines();
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) OnOverSocketRecieve(this, socket);
}

// ---- rocking

void ZDEOnReceiveRotation::StartRotate() {
    isRotating = true;
    StopRoutines();
    Kit::PlayEffect(ps);
    StartRoutine(YSwing());
}

// The first swing is half of one, from the middle to one end.
Routine ZDEOnReceiveRotation::YSwing() {
    for (float part = 0.5f, direction = 1;; part = 1, direction = -direction) {
        float from = LocalRotation();
        co_await Seconds(myStartDelay);
        mySoundController.Loop(*this, mySound, myVolume);
        mySoundController.SetPitch(myPitch);
        float to = from + myAngle * part * (Scale().x > 0 ? direction : -direction);
        for (float t : Kit::Blend(myDuration * part)) {
            SetLocalRotation(Kit::LerpAngle(from, to, t));
            co_await NextFrame();
        }
    }
}

void ZDEOnReceiveRotation::StopRotate(float delay) {
    Kit::StopEffect(ps);
    StartRoutine(YStop(delay));
}

Routine ZDEOnReceiveRotation::YStop(float delay) {
    co_await Seconds(delay);
    isRotating = false;
    mySoundController.Stop();
    Place().SetAngles({});
    StopRoutines();
}

void ZDEOnReceiveRotation::SetHeardNearby(bool nearby) {
    if (Ref<ZDAudioController> voice = mySoundController.Prepare(*this, mySound)) voice->SetIs3D(nearby);
}

// ---- sockets and fingers

void ZDEOnReceiveRotation::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    StopRotate(0);
    if (!Kit::IsOfType(socket, mySockets) || socket->Owner().Above<ZDECharacterMannequin>()) return;
    Bind();
    SetHeardNearby(true);
    if (!character || !character->OwnedByMenu()) StartRotate();
}

void ZDEOnReceiveRotation::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (!Kit::IsOfType(socket, mySockets)) return;
    Unbind();
    StopRotate(myEndDelay);
}

void ZDEOnReceiveRotation::OnPointerDown(Object*, Vec2) {
    if (!rotateOnHold) return;
    SetHeardNearby(false);
    StartRotate();
}

void ZDEOnReceiveRotation::OnPointerUp(Object*, Vec2) {
    if (isRotating && !Kit::IsOfType(Kit::SocketOf(*this), mySockets)) StopRotate(myEndDelay);
}

void ZDEOnReceiveRotation::OnOverSocketUp(Object*, ZDSocket* socket) {
    if (isRotating && !Kit::IsOfType(socket, mySockets)) StopRotate(0);
}

// ---- the dolls

void ZDEOnReceiveRotation::Bind() {
    Unbind();
    if (!FillFromParent(character)) return;
    ZDDraggableObject& holder = *character->DraggableObject();
    holder.OnOverSocketRecieve.Add(this, &ZDEOnReceiveRotation::HandleHolderReceived);
    holder.OnRemovedFromSocket.Add(this, &ZDEOnReceiveRotation::HandleHolderRemoved);
    Transform* above = character->Place().Parent();
    Ref<ZDECharacterController> characterParent = above ? above->Owner().Above<ZDECharacterController>() : nullptr;
    Follow(characterParent ? characterParent : character);
}

void ZDEOnReceiveRotation::Unbind() {
    Follow(nullptr);
    if (!character) return;
    ZDDraggableObject& holder = *std::exchange(character, nullptr)->DraggableObject();
    holder.OnOverSocketRecieve.Remove(this, &ZDEOnReceiveRotation::HandleHolderReceived);
    holder.OnRemovedFromSocket.Remove(this, &ZDEOnReceiveRotation::HandleHolderRemoved);
}

void ZDEOnReceiveRotation::Follow(ZDECharacterController* doll) {
    if (followed) {
        followed->onManualAddToMenu.Remove(this, &ZDEOnReceiveRotation::HandleParked);
        followed->OnBecameInvisible.Remove(this, &ZDEOnReceiveRotation::HandleParked);
        followed->OnBecameVisible.Remove(this, &ZDEOnReceiveRotation::HandleBack);
    }
    followed = doll;
    if (followed) {
        followed->onManualAddToMenu.Add(this, &ZDEOnReceiveRotation::HandleParked);
        followed->OnBecameInvisible.Add(this, &ZDEOnReceiveRotation::HandleParked);
        followed->OnBecameVisible.Add(this, &ZDEOnReceiveRotation::HandleBack);
    }
}

void ZDEOnReceiveRotation::HandleParked(Object*) { StopRotate(0); }

void ZDEOnReceiveRotation::HandleBack(Object*) {
    if (isRotating) Place().SetAngles({});  // else the middle of the swing would wander to where it is just now
    StartRotate();
}

void ZDEOnReceiveRotation::HandleHolderReceived(Object*, ZDSocket* socket) {
    if (Ref<ZDECharacterController> carrier = socket->Owner().Above<ZDECharacterController>()) Follow(carrier);
}

void ZDEOnReceiveRotation::HandleHolderRemoved(Object*, ZDSocket*) { Follow(character); }

void ZDEOnReceiveRotation::Describe(TypeBuilder<ZDEOnReceiveRotation>& type) {
    using Self = ZDEOnReceiveRotation;
    type.Name("Game", "Zandrel.Custom.ZDEOnReceiveRotation");
    type.Base<ZDInteractive>();
    type.Field("mySockets", &Self::mySockets);
    type.Field("myAngle", &Self::myAngle);
    type.Field("myDuration", &Self::myDuration);
    type.Field("myStartDelay", &Self::myStartDelay);
    type.Field("myEndDelay", &Self::myEndDelay);
    type.Field("rotateOnHold", &Self::rotateOnHold);
    type.Field("mySound", &Self::mySound);
    type.Field("myVolume", &Self::myVolume);
    type.Field("myPitch", &Self::myPitch);
    type.Field("isRotating", &Self::isRotating);
    type.Method("StartRotate", &Self::StartRotate);
    type.Method("StopRotate", &Self::StopRotate);
}
template struct Registered<ZDEOnReceiveRotation>;
