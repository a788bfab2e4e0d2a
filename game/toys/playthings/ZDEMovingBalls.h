#pragma once
#include "engine/render/fwd.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// A row of hanging balls whose outer two swing in turn. A tap starts the one on its side; the next tap lets the
/// present swing be the last. Each ball turns about the top of its string.
class ZDEMovingBalls : public ZDBehaviour {
public:
    Ref<AudioClip> movingBallSound;
    Ref<ZDClickableObject> moveBalls;
    Ref<SpriteRenderer> firstBall, endBall;  // left and right
    bool firstBallMoving = false;
    bool endBallMoving = false;  // only on its way out
    bool stopAnimation = true;
    int cooldown = 1;  // seconds in which no further tap counts
    bool canBeClicked = true;

protected:
    void Start() override;

private:
    Kit::Voice movingBallSoundAc;

    void HandleTap(Object* sender, Vec2 position);
    void ResetCooldown();
    Routine YSwing(bool isLeft);
    void Rest();

    static void Describe(TypeBuilder<ZDEMovingBalls>& type);
    friend TypeAccess;
};
