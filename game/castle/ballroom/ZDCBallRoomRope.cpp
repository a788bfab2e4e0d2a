#include "game/castle/ballroom/ZDCBallRoomRope.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void ZDCBallRoomRope::RopeSlideAnimtion() {
    Tweens::Start(&Owner(), {.kind = TweenKind::MoveTo,
                             .to = Vec3{-2.3f, -0.7f, 0},
                             .time = 0.5f,
                             .ease = Ease::OutSine,
                             .local = true,
                             .then = {this, &ZDCBallRoomRope::RoadSlideUp}});
}

void ZDCBallRoomRope::RoadSlideUp() {
    Tweens::Start(
        &Owner(),
        {.kind = TweenKind::MoveTo, .to = Vec3{-2.3f, 0, 0}, .time = 0.5f, .ease = Ease::OutSine, .local = true});
}

void ZDCBallRoomRope::Describe(TypeBuilder<ZDCBallRoomRope>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomRope");
    type.Base<Component>();
    type.Method("RopeSlideAnimtion", &ZDCBallRoomRope::RopeSlideAnimtion);
    type.Method("RoadSlideUp", &ZDCBallRoomRope::RoadSlideUp);
}
template struct Registered<ZDCBallRoomRope>;
