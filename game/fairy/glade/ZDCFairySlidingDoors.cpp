#include "game/fairy/glade/ZDCFairySlidingDoors.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Blend.h"
#include "game/kit/Children.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"

constexpr float SlidingDoorWay = 1.8f;

void ZDCFairySlidingDoors::OnPointerDown(Object*, Vec2) {
    isOpen = !isOpen;
    if (isOpen) ac1.Play(*this, sound1);
    else ac2.Play(*this, sound2);
    float way = isOpen ? SlidingDoorWay : -SlidingDoorWay;
    StartRoutine(SlideDoors(-way, way, isOpen));
}

Routine ZDCFairySlidingDoors::SlideDoors(float distanceLeft, float distanceRight, bool isOpening) {
    Vec3 left = leftDoor->Position(), right = rightDoor->Position();
    SetBoxColliderValues(false);
    for (float t : Kit::Blend(1, Ease::OutSine)) {
        leftDoor->SetPosition({left.x + distanceLeft * t, left.y, left.z});
        rightDoor->SetPosition({right.x + distanceRight * t, right.y, right.z});
        co_await NextFrame();
    }
    SetBoxColliderValues(true);
    for (const Ref<Transform>& leaf : {leftDoor, rightDoor}) {
        Kit::Show(Kit::ChildAt(leaf->Owner(), 0), !isOpening);
        Kit::Show(Kit::ChildAt(leaf->Owner(), 1), isOpening);
    }
}

void ZDCFairySlidingDoors::SetBoxColliderValues(bool value) {
    locks.clear();
    if (!value) locks = Kit::LockBoxesBelow(Owner());
}

void ZDCFairySlidingDoors::Describe(TypeBuilder<ZDCFairySlidingDoors>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairySlidingDoors");
    type.Base<ZDInteractive>();
    type.Field("leftDoor", &ZDCFairySlidingDoors::leftDoor);
    type.Field("rightDoor", &ZDCFairySlidingDoors::rightDoor);
    type.Field("sound1", &ZDCFairySlidingDoors::sound1);
    type.Field("sound2", &ZDCFairySlidingDoors::sound2);
    type.Field("isOpen", &ZDCFairySlidingDoors::isOpen);
}
template struct Registered<ZDCFairySlidingDoors>;
