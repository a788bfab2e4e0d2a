#pragma once
#include <vector>
#include "engine/core/Type.h"
#include "engine/scene/fwd.h"

namespace engine {

/// The components of one class that has steps of its own, in the order in which they woke. Those that are
/// off keep their place, so a frame walks one list and touches nobody else.
class ClassSteps {
public:
    const Type* type;
    static constexpr size_t BlockSize = 64;

    std::vector<Component*> running;           // none at the places of those that are off, rest, have not started or died
    std::vector<uint8_t> inBlock;              // how many run in each block of these: a frame passes over the empty ones

    explicit ClassSteps(const Type& type) : type(&type) {}

    static std::vector<ClassSteps>& All();     // in the order of their turns: the game manager's first, then by name

    // These ignore components without steps.
    static void Add(Component& component);     // when it wakes
    static void SetRunning(Component& component, bool value);
    static void Remove(Component& component);

    void CloseGaps();                          // between two frames

private:
    std::vector<Component*> members;           // at the same places; none where one died
    size_t gone = 0;

    static ClassSteps& Of(const Type& type);
    void Put(size_t place, Component* component);
};

}
