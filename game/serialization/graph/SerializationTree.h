#pragma once
#include <span>
#include <vector>
#include "game/core/Engine.h"
#include "game/serialization/containers/NonZero.h"
#include "game/serialization/field/DataSerializer.h"

class ObjectSerializer;
class RuntimeAssetDatabase;
class SerializationDatas;

/// Writes trees of objects with all their components and with what those refer to.
///
/// First the numbers of the roots, then a table: number and type of an object, the size of what is known about
/// it, and that. The numbers only connect the entries. They count from 1, so that equal trees give equal bytes.
class SerializationTree : public IReferenceWriter {
public:
    explicit SerializationTree(SerializationDatas& datas) : datas(datas) {}

    void WriteObjects(RuntimeAssetDatabase& assets, SerializerOutput& output, std::span<SceneObject* const> roots);

    // For the serializers of the objects, while it writes.
    SerializerOutput& Output() { return *output; }
    RuntimeAssetDatabase& Assets() { return *assets; }
    void Write(Object* target, SerializerOutput& output) override;  // a reference
    void WriteReference(Object* target) { Write(target, *output); }
    /// Its number. A component of a blueprint goes by the number of its object; its entry has the class.
    void WriteLocalAsset(const Object& asset);
    static Component* FirstOfClass(const SceneObject& owner, const Type& type);

private:
    struct ToSerialize {
        Object* object;
        int32_t number;
        ObjectSerializer* serializer;
        bool isRoot;
    };

    SerializationDatas& datas;
    RuntimeAssetDatabase* assets = nullptr;
    SerializerOutput* output = nullptr;
    NonZeroIntMap<int32_t> numbers{20480};  // by id
    std::vector<ToSerialize> queue;

    void AddTree(SceneObject& object);
    int32_t Add(Object& object, bool isRoot);  // its number
};
