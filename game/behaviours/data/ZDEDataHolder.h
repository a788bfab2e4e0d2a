#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A few free values on an object, saved with it: the cheapest way to mark one without a class of its own
/// (this bottle is the cure, this button is number 2). Their meaning is up to whoever reads them.
class ZDEDataHolder : public Component {
public:
    bool bools = false;
    std::vector<bool> boolsArray;
    int32_t ints = 0;
    float floats = 0;
    std::string strings;
    Color colors;
    std::vector<Ref<SceneObject>> sceneObjectsArray;

    // Of the bag on the same object. Without one, and for none, the flag is off and no name fits.
    static bool FlagOf(const Component* thing);
    static bool IsNamed(const Component* thing, std::string_view name);  // an empty text names nothing

    static bool Holds(const SceneObject& object, const std::string& name);  // for a `ContentName`

private:
    static void Describe(TypeBuilder<ZDEDataHolder>& type);
    friend TypeAccess;
};
