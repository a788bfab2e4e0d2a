#include "game/castle/ballroom/ZDCBallRoomSwordShieldAnim.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Sounds.h"

void ZDCBallRoomSwordShieldAnim::playAnim() {
    allow = false;
    Kit::PlaySoundAt(*this, swordShieldSound);
    RotateLeft();
}

void ZDCBallRoomSwordShieldAnim::RotateLeft() {
    Rotate(rotateLeft, timeLeft, &ZDCBallRoomSwordShieldAnim::RotatePingPong);
}
void ZDCBallRoomSwordShieldAnim::RotatePingPong() {
    Rotate(rotatePingPong, timePingPong, &ZDCBallRoomSwordShieldAnim::RotateBack);
}
void ZDCBallRoomSwordShieldAnim::RotateBack() { Rotate(rotateBack, timeBack, &ZDCBallRoomSwordShieldAnim::Allow); }

void ZDCBallRoomSwordShieldAnim::Rotate(Vec3 angles, float seconds, void (ZDCBallRoomSwordShieldAnim::*then)()) {
    Tweens::Start(&Owner(), {.kind = TweenKind::RotateTo,
                             .to = angles,
                             .time = seconds,
                             .ease = Ease::Linear,
                             .local = true,
                             .then = {this, then}});
}

void ZDCBallRoomSwordShieldAnim::Describe(TypeBuilder<ZDCBallRoomSwordShieldAnim>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomSwordShieldAnim");
    type.Base<Component>();
    type.Field("rotateLeft", &ZDCBallRoomSwordShieldAnim::rotateLeft);
    type.Field("rotatePingPong", &ZDCBallRoomSwordShieldAnim::rotatePingPong);
    type.Field("rotateBack", &ZDCBallRoomSwordShieldAnim::rotateBack);
    type.Field("timeLeft", &ZDCBallRoomSwordShieldAnim::timeLeft);
    type.Field("timePingPong", &ZDCBallRoomSwordShieldAnim::timePingPong);
    type.Field("timeBack", &ZDCBallRoomSwordShieldAnim::timeBack);
    type.Field("swordShieldSound", &ZDCBallRoomSwordShieldAnim::swordShieldSound);
    type.Method("playAnim", &ZDCBallRoomSwordShieldAnim::playAnim);
    type.Method("AllowToClick", &ZDCBallRoomSwordShieldAnim::AllowToClick);
    type.Method("RotatePingPong", &ZDCBallRoomSwordShieldAnim::RotatePingPong);
    type.Method("RotateBack", &ZDCBallRoomSwordShieldAnim::RotateBack);
    type.Method("Allow", &ZDCBallRoomSwordShieldAnim::Allow);
}
template struct Registered<ZDCBallRoomSwordShieldAnim>;
