#pragma once
#include <span>
#include <string>
#include "engine/scene/fwd.h"

namespace engine {

/// For those who build whole trees: content files, copies, saves. What stands in no scene sleeps, so a tree
/// is built loose, filled and bound, and wakes as one when it enters.
class LifeCycle {
public:
    /// In no scene, as blueprints are.
    static SceneObject& CreateLoose(std::string name, SceneObject* parent = nullptr);

    /// The trees become the last roots of the scene. All wake, then all are enabled, in order.
    static void Enter(std::span<SceneObject* const> roots, Scene& scene);
};

}
