#pragma once
#include <vector>
#include "engine/animation/AnimationCurve.h"
#include "engine/core/Ref.h"
#include "engine/core/math/Vec3.h"
#include "engine/physics/ColliderLock.h"
#include "game/core/Engine.h"

/// One object of a `ZDEScrollableObjectList`, and the wrapper that slides and scales it.
class ScrollableItem {
public:
    static constexpr Vec3 offPos{0, 9999, 0};  // where hidden wrappers wait
    static AnimationCurve EaseInOut();

    Ref<SceneObject> parent;  // the wrapper
    Ref<SceneObject> item;
    float positionSpeed = 2, scaleSpeed = 1;
    bool linear = false;  // moves in equal steps instead of easing
    bool off = true;
    AnimationCurve scaleCurve = EaseInOut();

    ScrollableItem(SceneObject& wrapper, SceneObject& object, bool persistent);

    bool DoPos() const { return doPos; }
    bool DoScale() const { return doScale; }

    void SetPosition(Vec3 start, Vec3 destination);
    void SetPosition(Vec3 destination) { SetPosition(curPos, destination); }
    void SetScale(float scale);  // from this progress, unless it is negative, to full size or, when hidden, to nothing
    void Update();
    void EnableDisableColliders(bool enable);

private:
    Vec3 curPos{}, dstPos{};
    float curScale = 0, dstScale = 0;
    bool doPos = false, doScale = false;
    bool hasColliders = false;
    bool persistent;  // keeps its physics on the move
    bool disabled = false;
    std::vector<Ref<Body>> disabledList;
    std::vector<ColliderLock> locks;  // of boards and sockets

    void Move();
    void Scale();
    void LetFallPast();
};
