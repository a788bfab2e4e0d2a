#pragma once
#include <unordered_set>
#include <vector>
#include "engine/core/fwd.h"
#include "engine/scene/fwd.h"

namespace engine {

class Reloadable;
struct Storage;

/// Collects the assets that objects refer to by their described fields, and those that these refer to in turn.
class UsedAssets {
public:
    bool followsBlueprints = true;                   // what may be copied counts as used
    std::unordered_set<const SceneObject*> skipped;  // with all below them
    std::vector<Reloadable*> reloadables;            // in the order found

    void AddTree(SceneObject& root);  // inactive objects too
    void Add(Object* target);         // an asset or a blueprint; objects of a scene are ignored
    bool Has(const Object& asset) const { return seen.contains(&asset); }

private:
    std::unordered_set<const Object*> seen;

    void AddFields(const Type& type, const void* owner);
    void AddValue(const Storage& storage, const void* value);
};

}
