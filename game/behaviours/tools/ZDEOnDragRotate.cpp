#include "game/behaviours/tools/ZDEOnDragRotate.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Holders.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEOnDragRotate::Start() {
    if (Ref<ParticleSystem> particles = Particles()) {
        particles->emits = false;
        particles->Play();
    }
}

// Hiding the tool, as when its doll is parked, has ended the routine.
void ZDEOnDragRotate::OnEnabled() {
    if (!isRotating) return;
    StopRoutines();
    StartRoutine(Rotate());
}

// ---- particles and sound

Ref<ParticleSystem> ZDEOnDragRotate::Particles() const {
    if (!iPs) return nullptr;
    if (!iPs->ParticleSystem()) Log::Error("The particle system is null!!", this);
    return iPs->ParticleSystem();
}

void ZDEOnDragRotate::PlayParticleSystem() {
    if (Ref<ParticleSystem> particles = Particles()) {
        if (!particles->IsPlaying()) particles->Play();
        particles->emits = true;
    }
}

void ZDEOnDragRotate::StopParticleSystem() {
    if (Ref<ParticleSystem> particles = Particles()) particles->emits = false;
}

void ZDEOnDragRotate::PlaySoundController() {
    if (!sound || soundController.IsPlaying()) return;
    soundController.Loop(*this, sound);
    CancelCalls(&ZDEOnDragRotate::InvokeStopSoundController);
    CallLater(&ZDEOnDragRotate::InvokeStopSoundController, lengthInPercent);
}

void ZDEOnDragRotate::StopSoundController() { soundController.Stop(); }

void ZDEOnDragRotate::InvokeStopSoundController() {
    StopSoundController();
    StopSnap();
}

// ---- swinging

void ZDEOnDragRotate::StartRotate(ZDSocket* socket) {
    if (!Kit::IsOfType(socket, sockets)) return;
    if (Draggable()->isMoving) Draggable()->NoteWork(2 * duration);
    PlayParticleSystem();
    if (angle == 0 || std::exchange(isRotating, true)) return;
    const ZDSocketTag* tag = Draggable()->ContainsSocketTag(socket->socketTag);
    middle = tag ? tag->rotate : 0;
    lastRotation = WorldRotation();
    StartRoutine(Rotate());
}

// The first swing is half of one, from the middle to one end.
Routine ZDEOnDragRotate::Rotate() {
    float from = middle;
    for (float part = 0.5f, way = static_cast<float>(direction);; part = 1, way = -way) {
        if (startDelay > 0) co_await Seconds(startDelay);
        float to = from + angle * part * (Scale().x > 0 ? way : -way);
        for (float t : Kit::Blend(duration * part)) {
            SetLocalRotation(Kit::LerpAngle(from, to, t));
            co_await NextFrame();
        }
        from = to;
    }
}

void ZDEOnDragRotate::StopRotate(ZDSocket* socket) {
    if (socket && !Kit::IsOfType(socket, sockets)) return;
    StopParticleSystem();
    if (!std::exchange(isRotating, false)) return;
    StopRoutines();
    SetWorldRotation(lastRotation);
}

void ZDEOnDragRotate::StartSnap(ZDSocket* socket) {
    if (!snap || !Kit::IsOfType(socket, sockets)) return;
    const ZDSocketTag* tag = Draggable()->ContainsSocketTag(socket->socketTag);
    SetWorldPosition(socket->WorldPosition() + (tag ? tag->offset : Vec2{}));
}

// ---- sockets and fingers

void ZDEOnDragRotate::OnPointerDown(Object*, Vec2) {
    if (playOnPointerDown) PlayParticleSystem();
}

void ZDEOnDragRotate::OnPointerDrag(Object*, Vec2) { PlaySoundController(); }

void ZDEOnDragRotate::OnPointerUp(Object*, Vec2) {
    pointerUpSocket = nullptr;  // also when the socket refused, or the next visit would never end
    Ref<ZDSocket> socket = Draggable()->CurrentSocketParent();
    if (Kit::IsOfType(socket, sockets)) return;
    StopSoundController();
    StopRotate(socket);
}

void ZDEOnDragRotate::OnOverSocketHold(Object*, ZDSocket* socket) {
    StartRotate(socket);
    StartSnap(socket);
}

void ZDEOnDragRotate::OnOverSocketUp(Object*, ZDSocket* socket) { pointerUpSocket = socket; }

void ZDEOnDragRotate::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (Kit::IsOfType(socket, sockets) && !Kit::IsOfType(pointerUpSocket, sockets)) StopRotate(socket);
}

// It works on only in what it works on. What a hand takes from there rests before the hand turns it.
void ZDEOnDragRotate::OnBeforeSocketReceive(Object*, ZDSocket* socket) {
    pointerUpSocket = nullptr;
    if (!Kit::IsOfType(socket, sockets)) StopRotate(nullptr);
}

void ZDEOnDragRotate::OnRemovedFromSocket(Object* sender, ZDSocket* socket) { OnOverSocketExit(sender, socket); }

// Sparkles must not rise out of closed luggage.
void ZDEOnDragRotate::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    Ref<ParticleSystem> particles = Particles();
    Transform* parent = socket->Place().Parent();
    Transform* bag = parent ? parent->Parent() : nullptr;
    Transform* suitcase = bag ? bag->Parent() : nullptr;
    if (!particles || !suitcase) return;
    if (bag->Owner().name.find("Paper bag") == std::string::npos &&
        suitcase->Owner().name.find("Suitcase") == std::string::npos)
        return;
    particles->Stop();
    particles->emits = false;
}

void ZDEOnDragRotate::Describe(TypeBuilder<ZDEOnDragRotate>& type) {
    using Self = ZDEOnDragRotate;
    type.Name("Game", "Zandrel.Extensions.ZDEOnDragRotate");
    type.Base<ZDInteractive>();
    type.Field("startDelay", &Self::startDelay);
    type.Field("angle", &Self::angle);
    type.Field("duration", &Self::duration);
    type.Field("direction", &Self::direction);
    type.Field("sockets", &Self::sockets);
    type.Field("iPs", &Self::iPs);
    type.Field("playOnPointerDown", &Self::playOnPointerDown);
    type.Field("sound", &Self::sound);
    type.Field("lengthInPercent", &Self::lengthInPercent);
    type.Field("snap", &Self::snap);
    type.Method("PlayParticleSystem", &Self::PlayParticleSystem);
    type.Method("StopParticleSystem", &Self::StopParticleSystem);
    type.Method("PlaySoundController", &Self::PlaySoundController);
    type.Method("StopSoundController", &Self::StopSoundController);
    type.Method("InvokeStopSoundController", &Self::InvokeStopSoundController);
    type.Method("StopSnap", &Self::StopSnap);
    type.Method("RefreshSnap", &Self::RefreshSnap);
    type.Method("HandleBeforeSave", &Self::HandleBeforeSave);
}
template struct Registered<ZDEOnDragRotate>;
