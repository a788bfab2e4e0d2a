#include "game/toys/vehicles/SteeredVehicle.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/core/utilities/PolyNavigation.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"

namespace {
constexpr float ShortestTurningStep = 0.1f;
constexpr float ShortestCutWay = 0.16f;  // a shorter one is never cut back to an edge
constexpr float PlaceRounding = 1e-4f;   // far from the world's origin, a way of exactly 0.1 reads a little shorter
}

void SteeredVehicle::StartEngine() {
    Kit::PlaySound(startSound, startSoundVolume);
    if (dragSoundWhenIdle) motorFade = 1;
    SetResting(false);
}

void SteeredVehicle::StopEngine() {
    driving = false;
    Kit::PlaySound(endSound, endSoundVolume);
    if (dragSoundWhenIdle) motorFade = -1;
}

void SteeredVehicle::DriveTowards(Vec2 target, LayerMask region, float depth) {
    Vec2 from = WorldPosition();
    auto stepTo = [&](Vec2 aim) {
        RayHit limit = PolyNavigation::GetLimitedDestinationInPolygon(aim, from, region, false);
        return PolyNavigation::GetSlidedDestinationInPolygon(from, limit, normalSpeed, slideSpeed,
                                                             edgeMargin - PlaceRounding, region, false);
    };
    Vec2 next = stepTo(target), way = target - from;
    // A notch between two points of one concave collider is not seen, and the step into it is refused. Aiming at
    // that very step finds the edge to slide along.
    if (next == from && way.Length() > ShortestCutWay)
        next = stepTo(from + way.Normalized() * std::max(way.Length() * normalSpeed, ShortestCutWay));
    if (turnToDirection) Turn(next - from);
    moveSpeed = (next - from).Length();
    if (moveSpeed < moveSpeedMin) moveSpeed = 0;
    Place().SetWorldPosition({next, depth});
}

// Only the sign changes: a vehicle that was saved facing right must still be able to face left.
void SteeredVehicle::Turn(Vec2 step) {
    if (step.Length() < ShortestTurningStep - PlaceRounding || step.x == 0) return;
    SetScale({std::copysign(Scale().x, -step.x), Scale().y});
}

void SteeredVehicle::StepMotorSound() {
    if (!dragSound) return;
    bool moves = moveSpeed > moveSpeedMin;
    if (!dragSoundWhenIdle) motorFade = moves ? 1 : -1;
    motorVolume += Clock::FrameTime * dragSoundSpeed * 10 * static_cast<float>(motorFade);
    motorVolume = std::min(motorVolume, dragSoundMaxVolume);
    if (motorVolume <= 0) return SilenceMotor();

    motor.Loop(*this, dragSound, motorVolume);
    float range = normalSpeed - moveSpeedMin;
    if (moves) motor.SetPitch(dragSoundPitch.At(range == 0 ? 0 : Kit::Clamp01((moveSpeed - moveSpeedMin) / range)));
}

void SteeredVehicle::SilenceMotor() {
    motor.Stop();
    motorVolume = 0;
    motorFade = 0;
}

void SteeredVehicle::Describe(TypeBuilder<SteeredVehicle>& type) {
    using Self = SteeredVehicle;
    type.Name("Game", "SteeredVehicle");
    type.Base<ZDInteractive>();
    type.Field("normalSpeed", &Self::normalSpeed);
    type.Field("slideSpeed", &Self::slideSpeed);
    type.Field("turnToDirection", &Self::turnToDirection);
    type.Field("inertiaForce", &Self::inertiaForce);
    type.Field("startSound", &Self::startSound);
    type.Field("startSoundVolume", &Self::startSoundVolume);
    type.Field("endSound", &Self::endSound);
    type.Field("endSoundVolume", &Self::endSoundVolume);
    type.Field("dragSound", &Self::dragSound);
    type.Field("dragSoundMaxVolume", &Self::dragSoundMaxVolume);
    type.Field("dragSoundWhenIdle", &Self::dragSoundWhenIdle);
    type.Field("dragSoundSpeed", &Self::dragSoundSpeed);
    type.Field("dragSoundPitch", &Self::dragSoundPitch);
}
template struct Registered<SteeredVehicle>;
