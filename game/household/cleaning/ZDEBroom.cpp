#include "game/household/cleaning/ZDEBroom.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/household/cleaning/ZDEBreaker.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEBroom::OnPointerDown(Object*, Vec2) {
    moved = false;
    prevPos = WorldPosition();
}

void ZDEBroom::OnPointerHold(Object*, Vec2) {
    if (!Kit::FindAt<Collider>(BrushPoint(), LayerMask::Of(PhysicsLayer::L_FLOOR))) return StopAnimation(0);
    float way = WorldPositionX() - std::exchange(prevPos, WorldPosition()).x;
    if (way != 0) {
        if (leftdir != (way < 0)) CreateSmoke();
        leftdir = way < 0;
        moved = true;
    } else if (std::exchange(moved, false)) {
        CreateSmoke();
    } else {
        StopAnimation(0);
    }
}

void ZDEBroom::OnPointerDrag(Object*, Vec2) { ZDEBreaker::SweepAt(BrushPoint()); }
void ZDEBroom::OnPointerUp(Object*, Vec2) { StopAnimation(1); }

void ZDEBroom::CreateSmoke() {
    PlayAnimation();
    if (Ref<ParticleSystem> smoke = psInstance ? psInstance->particleSys : nullptr) {
        smoke->Place().SetWorldPosition(BrushPoint());
        smoke->Place().SetAngles({leftdir ? 180.f : 0.f, 90, 90});
        if (Ref<ParticleRenderer> renderer = smoke->Owner().Get<ParticleRenderer>())
            renderer->sortingOrder = Draggable()->SortingOrder();
        Kit::PlayEffect(psInstance);
    }
    if (!sound || ac.IsPlaying() || soundOnCooldown) return;
    ac.Play(*this, sound, 0.5f);
    soundOnCooldown = true;
    CallLater(&ZDEBroom::ResetCooldown, soundCooldown);
}

void ZDEBroom::PlayAnimation() {
    canPlay = true;
    if (!std::exchange(isPlaying, true)) StartRoutine(MyMove(myAngle, myDuration, -1, -1));
}

void ZDEBroom::StopAnimation(int stopLevel) {
    if (!isPlaying) return;
    if (stopLevel == 0) canPlay = false;
    if (stopLevel != 1) return;
    StopRoutines();
    SetWorldRotation(0);
    isPlaying = false;
}

Routine ZDEBroom::MyMove(float currentAngle, float currentDuration, float direction, int n) {
    while (canPlay || n >= 0) {
        float from = LocalRotation(), to = from + currentAngle * direction;
        for (float t : Kit::Blend(currentDuration)) {
            Place().SetAngles({0, 0, Kit::LerpAngle(from, to, t)});
            co_await NextFrame();
        }
        n = canPlay ? -1 : (n < 0 ? movesAfterStop : n) - 1;
        currentAngle = myAngle * 2, currentDuration = myDuration * 2, direction = -direction;
    }
    SetWorldRotation(0);
    isPlaying = false;
}

void ZDEBroom::Describe(TypeBuilder<ZDEBroom>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBroom");
    type.Base<ZDInteractive>();
    type.Field("psInstance", &ZDEBroom::psInstance);
    type.Field("offsetY", &ZDEBroom::offsetY);
    type.Field("myAngle", &ZDEBroom::myAngle);
    type.Field("myDuration", &ZDEBroom::myDuration);
    type.Field("movesAfterStop", &ZDEBroom::movesAfterStop);
    type.Field("sound", &ZDEBroom::sound);
    type.Field("soundCooldown", &ZDEBroom::soundCooldown);
    type.Method("CreateSmoke", &ZDEBroom::CreateSmoke);
    type.Method("PlayAnimation", &ZDEBroom::PlayAnimation);
    type.Method("StopAnimation", &ZDEBroom::StopAnimation);
    type.Method("ResetCooldown", &ZDEBroom::ResetCooldown);
}
template struct Registered<ZDEBroom>;
