#include "game/menus/buttons/ZDCVelmiraMainButtonAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/RoomInformations.h"

void ZDCVelmiraMainButtonAnimation::Start() {
    ZDCameraManager::Instance()->onRoomChanged.Add(
        this, &ZDCVelmiraMainButtonAnimation::ZDCameraManager_Instance_onRoomChanged);
    Place().SetAngles({0, 0, 90});
    Tweens::Start(&Owner(), {.kind = TweenKind::RotateBy,
                             .to = Vec3{0, 0, -0.25f},
                             .time = 2,
                             .ease = Ease::OutElastic,
                             .then = {this, &ZDCVelmiraMainButtonAnimation::ScaleUp}});
    // The button appears late, and the camera may have left by then.
    RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (room && !room->IsTitle()) Tweens::Stop(&Owner());
}

void ZDCVelmiraMainButtonAnimation::ScaleUp() { Breathe(0.6f, &ZDCVelmiraMainButtonAnimation::ScaleDown); }
void ZDCVelmiraMainButtonAnimation::ScaleDown() { Breathe(0.7f, &ZDCVelmiraMainButtonAnimation::ScaleUp); }

void ZDCVelmiraMainButtonAnimation::Breathe(float size, void (ZDCVelmiraMainButtonAnimation::*next)()) {
    Tweens::Start(&Owner(), {.kind = TweenKind::ScaleTo,
                             .to = Vec3{size, size, size},
                             .time = 0.5f,
                             .ease = Ease::InOutSine,
                             .then = {this, next}});
}

void ZDCVelmiraMainButtonAnimation::ZDCameraManager_Instance_onRoomChanged(RoomInformations* info) {
    Tweens::Stop(&Owner());
    StopRoutines();
    if (info && info->IsTitle()) StartRoutine(StartAnimation());
}

Routine ZDCVelmiraMainButtonAnimation::StartAnimation() {
    co_await EndOfFrame();
    Place().SetAngles({});
    ScaleUp();
}

void ZDCVelmiraMainButtonAnimation::Describe(TypeBuilder<ZDCVelmiraMainButtonAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVelmiraMainButtonAnimation");
    type.Base<ZDBehaviour>();
    type.Method("ScaleUp", &ZDCVelmiraMainButtonAnimation::ScaleUp);
    type.Method("ScaleDown", &ZDCVelmiraMainButtonAnimation::ScaleDown);
}
template struct Registered<ZDCVelmiraMainButtonAnimation>;
