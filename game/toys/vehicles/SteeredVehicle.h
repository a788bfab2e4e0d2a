#pragma once
#include "engine/animation/AnimationCurve.h"
#include "engine/physics/LayerMask.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// What the vehicles share that a finger steers: the way to a target inside a region, and a motor that follows
/// their speed. Their pictures face left. A vehicle that stands still takes no frame steps.
class SteeredVehicle : public ZDInteractive {
public:
    static constexpr float moveSpeedMin = 0.01f;
    static constexpr float edgeMargin = 0.1f;  // so near to the region's edge it begins to slide along

    float normalSpeed = 1;  // the part of the remaining way that a frame covers
    float slideSpeed = 1;   // along an edge
    bool turnToDirection = true;
    float inertiaForce = 0;  // above 0 it goes on after the release
    Ref<AudioClip> startSound;
    float startSoundVolume = 1;
    Ref<AudioClip> endSound;
    float endSoundVolume = 1;
    Ref<AudioClip> dragSound;  // the motor
    float dragSoundMaxVolume = 1;
    bool dragSoundWhenIdle = false;  // it runs from press to release, moving or not
    float dragSoundSpeed = 0.5f;     // of its fades
    AnimationCurve dragSoundPitch{.keys = {{0, 1}, {1, 1}}};

protected:
    bool driving = false;  // a finger steers it
    float moveSpeed = 0;   // the way of the last frame

    void StartEngine();  // at a press
    void StopEngine();   // at the release
    void DriveTowards(Vec2 target, LayerMask region, float depth);
    void StepMotorSound();
    void SilenceMotor();
    bool IsMotorHeard() const { return motor.IsPlaying(); }

private:
    Kit::Voice motor{Kit::Voice::Heard::Everywhere};
    float motorVolume = 0;
    int motorFade = 0;  // 1 in, -1 out

    void Turn(Vec2 step);

    static void Describe(TypeBuilder<SteeredVehicle>& type);
    friend TypeAccess;
};
