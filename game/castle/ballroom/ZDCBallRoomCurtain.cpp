#include "game/castle/ballroom/ZDCBallRoomCurtain.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/castle/ballroom/ZDCBallRoomRope.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Sounds.h"

void ZDCBallRoomCurtain::Start() {
    if (!ropeGo) return;
    ropeAnimation = ropeGo->Get<ZDCBallRoomRope>();
    if (auto ropeclick = ropeGo->Get<ZDClickableObject>())
        ropeclick->OnPointerDown.Add(this, &ZDCBallRoomCurtain::Ropeclick_OnPointerDown);
}

void ZDCBallRoomCurtain::Ropeclick_OnPointerDown(Object*, Vec2) {
    if (ropeAnimation) ropeAnimation->RopeSlideAnimtion();
    if (curtainOpened) CloseCurtain();
    else OpenCurtain();
}

void ZDCBallRoomCurtain::OpenCurtain() {
    MoveCurtain(3.75f);
    curtainOpened = true;
}

void ZDCBallRoomCurtain::CloseCurtain() {
    MoveCurtain(-0.32f);
    curtainOpened = false;
}

void ZDCBallRoomCurtain::MoveCurtain(float height) {
    Kit::PlaySound(mainRoomCurtain);
    if (curtain)
        Tweens::Start(curtain, {.kind = TweenKind::MoveTo,
                                .to = Vec3{-0.03f, height, 0},
                                .time = 0.75f,
                                .ease = Ease::OutSine,
                                .local = true});
}

void ZDCBallRoomCurtain::Describe(TypeBuilder<ZDCBallRoomCurtain>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomCurtain");
    type.Base<Component>();
    type.Field("ropeGo", &ZDCBallRoomCurtain::ropeGo);
    type.Field("mainRoomCurtain", &ZDCBallRoomCurtain::mainRoomCurtain);
    type.Field("curtain", &ZDCBallRoomCurtain::curtain);
}
template struct Registered<ZDCBallRoomCurtain>;
