#pragma once
#include <unordered_map>
#include <unordered_set>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDIdentifier;

using IdentifierDictionary = std::unordered_map<int32_t, Ref<ZDIdentifier>>;

/// Gives an object its number, by which saves and spawners know it. Designers set the numbers; copies
/// of one kind share theirs, and 0 means none. Searches cover the active scene, inactive objects too.
class ZDIdentifier : public Component {
public:
    int32_t ID = 0;

    static int32_t Of(const SceneObject& object);           // 0 without one
    static IdentifierDictionary GetIdentifierDictionary();  // the first object with each number
    static bool TrySlowFind(int32_t id, Ref<ZDIdentifier>& result);
    static std::vector<Ref<ZDIdentifier>> SlowFind(std::unordered_set<int32_t>& items);  // takes out what it finds

    void Register();  // with the pool manager, once there is one; harmless when repeated

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    bool _added = false;

    static void Describe(TypeBuilder<ZDIdentifier>& type);
    friend TypeAccess;
};
