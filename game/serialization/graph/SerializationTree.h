#pragma once
#include <span>
#include <vector>
#include "game/serialization/containers/NonZero.h"
#include "game/serialization/field/DataSerializer.h"
#include "game/serialization/fwd.h"

/// Writes trees of objects with all their components and with what those refer to.
///
/// First the ids of the roots, then a table: id and type of an object, the size of what is known about it, and
/// that. The ids only connect the entries; whoever reads makes new objects.
class SerializationTree : public IObjectReferences {
public:
    static constexpr int NeverSaved = 4 + 16 + 32;         // hide flags that keep an object out, when all are set

    explicit SerializationTree(SerializationDatas& datas) : datas(datas) {}

    void WriteObjects(RuntimeAssetDatabase& assets, SerializerOutput& output, std::span<SceneObject* const> roots);

    // For the serializers of the objects, while it writes.
    SerializerOutput& Output() { return *output; }
    RuntimeAssetDatabase& Assets() { return *assets; }
    void Write(Object* target, SerializerOutput& output) override;         // a reference
    void WriteReference(Object* target) { Write(target, *output); }

private:
    struct ToSerialize {
        Object* object;
        ObjectSerializer* serializer;
        bool isRoot;
    };

    SerializationDatas& datas;
    RuntimeAssetDatabase* assets = nullptr;
    SerializerOutput* output = nullptr;
    NonZeroIntSet known{20480};                // who has been queued
    std::vector<ToSerialize> queue;

    void AddTree(SceneObject& object);
    void Add(Object& object, bool isRoot);
};
