#pragma once
#include <vector>
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A reward's icon on its way to a counter. It is gone when it arrives, and when the app gains or loses focus.
class UISatellite : public Component {
public:
    Ref<SceneObject> star;     // spins
    Ref<SceneObject> diamond;  // the picture, which shrinks on the way
    bool animationNone = false;

    void Init(std::vector<Vec3> path, float animationTime);  // at least two points, in the world
    void UpdatePositionOnPath(float targetPercentage);
    void OnDestroyDiamond();
    Routine Scale(float animationTime);
    void Rotate();

protected:
    void Start() override;
    void OnFocus(bool) override { OnDestroyDiamond(); }

private:
    std::vector<Vec3> _path;  // counted from the parent, so that the icon stays on the screen while the room slides
    float _animationTime = 0;

    static void Describe(TypeBuilder<UISatellite>& type);
    friend TypeAccess;
};
