#pragma once
#include <vector>
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDCBasementSpiders;

/// A spider that wanders between points on one side of its parent. After a tap it runs to the top of that side, turns
/// up at the top of the other one and wanders there. Unturned it faces down. The points have the same parent as it.
class ZDCBasementSpider : public Component {
public:
    Ref<AudioClip> spiderRunAway;
    std::vector<Ref<SceneObject>> rightGMPosition, leftgGMPosition;
    Ref<ZDCBasementSpiders> spidersInstance;

    void DoLookAt(Vec3 target, float rotationOffSet);

protected:
    void Start() override;

private:
    static constexpr Vec3 rightTopPozition{7, 2.2f, 0}, leftTopPozition{-7, -1.2f, 0};

    Kit::Voice audioController;
    bool isMoving = true, onRight = true, isMovingUp = false;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    void WalkTo(Vec3 target, MethodCall onArrival);
    void StopAnimation();
    Routine SpidersMoves();
    Routine MoveUp();
    Routine MoveUpRight();  // on arriving at the right top
    Routine MoveUpLeft();
    void ChangeSides();

    static void Describe(TypeBuilder<ZDCBasementSpider>& type);
    friend TypeAccess;
};
