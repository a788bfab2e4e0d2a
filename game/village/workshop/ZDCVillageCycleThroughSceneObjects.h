#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDClickableObject;

/// Shows one object of a list, and the next one at each tap.
class ZDCVillageCycleThroughSceneObjects : public Component {
public:
    Ref<ZDClickableObject> clickable;  // its own
    std::vector<Ref<SceneObject>> array;
    int index = 0;

protected:
    void Start() override;

private:
    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageCycleThroughSceneObjects>& type);
    friend TypeAccess;
};
