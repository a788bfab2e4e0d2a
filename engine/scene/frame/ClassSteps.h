#pragma once
#include <vector>
#include "engine/core/BitSet.h"
#include "engine/core/Type.h"
#include "engine/scene/fwd.h"

namespace engine {

/// The components of one class that has steps of its own, in the order in which they woke. Those that are
/// off or rest keep their place, and a frame touches nobody but the others.
class ClassSteps {
public:
    const Type* type;
    std::vector<Component*> members;  // none where one died
    BitSet running;                   // which `members` are on, have started and do not rest

    explicit ClassSteps(const Type& type) : type(&type) {}

    static std::vector<ClassSteps>& All();  // in the order of their turns: the game manager's first, then by name

    // These ignore components without steps.
    static void Add(Component& component);  // when it wakes
    static void SetRunning(Component& component, bool value);
    static void Remove(Component& component);

    void CloseGaps();  // between two frames

private:
    size_t gone = 0;

    static ClassSteps& Of(const Type& type);
};

}
