#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A mounted weapon that swings through three rotations when it is told to.
class ZDCBallRoomSwordShieldAnim : public Component {
public:
    Vec3 rotateLeft, rotatePingPong, rotateBack;  // local
    float timeLeft = 0, timePingPong = 0, timeBack = 0;
    Ref<AudioClip> swordShieldSound;

    void playAnim();
    bool AllowToClick() const { return allow; }

private:
    bool allow = true;

    void RotateLeft();
    void RotatePingPong();
    void RotateBack();
    void Allow() { allow = true; }
    void Rotate(Vec3 angles, float seconds, void (ZDCBallRoomSwordShieldAnim::*then)());

    static void Describe(TypeBuilder<ZDCBallRoomSwordShieldAnim>& type);
    friend TypeAccess;
};
