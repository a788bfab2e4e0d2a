#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Opens and closes the panel, and shows one of its pages at a time.
class AutoTestTabs : public Component {
public:
    Ref<SceneObject> window;
    std::vector<Ref<SceneObject>> pages;

    void ToggleWindow();
    void ShowPage(int index);
    void SlideRoom(Vec3 pull);  // for the joystick

private:
    static void Describe(TypeBuilder<AutoTestTabs>& type);
    friend TypeAccess;
};
