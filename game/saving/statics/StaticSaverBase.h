#pragma once
#include <map>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SerializerInput;
class SerializerOutput;
class USerializer;

/// Saves the state of something that stands fixed in the scene, outside the rooms' saved content: an open door,
/// a lit lamp. All savers of a game write one file of records that go by `ID`, so that savers can come and go
/// between builds. They are read at the first load of a scene, before the rooms.
class StaticSaverBase : public Component {
public:
    int32_t ID = 0;  // unique in its scene

    static bool AreAny() { return !_instances.empty(); }
    static void SaveData(USerializer& serializer, SerializerOutput& output);
    static void LoadData(USerializer& serializer, SerializerInput& input);  // throws when it ends inside a record

    static bool ChildOfRecursive(const Transform* parent, const Transform* child);  // or is the parent itself

protected:
    virtual void Save(USerializer& serializer, SerializerOutput& output) = 0;
    virtual void Load(USerializer& serializer, SerializerInput& input) = 0;

    // Overrides call these first.
    void Wake() override;
    void OnDestroyed() override;

private:
    static inline std::map<int32_t, Ref<StaticSaverBase>> _instances;
    bool _added = false;

    static void Describe(TypeBuilder<StaticSaverBase>& type);
    friend TypeAccess;
};
