#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

/// Makes the copies that a wardrobe page dresses, and sees to it that none of them, and nothing that falls off one,
/// stays in the child's game. A copy has no identity: no save, pool or gift takes it for its original.
class AutoTestCopies {
public:
    static bool IsCopy(const SceneObject& object);  // or anything else that saves pass over, such as a preview

    SceneObject& Make(const SceneObject& original, const std::string& name);  // in the middle of the view, awake
    void DestroyAllBut(const SceneObject* wearer);                            // and what it wears or holds

private:
    std::vector<Ref<SceneObject>> made;  // with the things on them, each of which may come off
};
