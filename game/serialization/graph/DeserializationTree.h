#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"
#include "game/serialization/containers/IntDictionary.h"
#include "game/serialization/containers/NonZero.h"
#include "game/serialization/field/DataSerializer.h"

class ObjectSerializer;
class RuntimeAssetDatabase;
class SerializationDatas;

/// Makes the objects again that a `SerializationTree` wrote.
class DeserializationTree : public IReferenceReader {
public:
    explicit DeserializationTree(SerializationDatas& datas) : datas(datas) {}

    using Roots = std::vector<Ref<SceneObject>>;

    /// The trees, filled and asleep in no scene, one for each stored root; none where it cannot be made.
    /// After an error nothing is left behind.
    Roots ReadObjects(RuntimeAssetDatabase& assets, SerializerInput& input);

    /// Puts them below `parent`, or into the active scene, and then wakes one after the other. What was a child
    /// when it was saved gets its place back with `Keep::Local`, before anybody asks where he stands.
    static void Activate(const Roots& roots, Transform* parent, Keep keep);

    /// Both.
    Roots LoadObjects(RuntimeAssetDatabase& assets, SerializerInput& input, Transform* parent);

    // For the serializers of the objects, while it reads.
    SerializerInput& Input() { return *input; }
    RuntimeAssetDatabase& Assets() { return *assets; }
    Object* Read(SerializerInput& input) override;  // a reference
    Object* Owner() const override { return beingFilled; }
    SceneObject& MakeSceneObject(std::string name);
    SceneObject* ReadOwner();           // a reference to a scene object made here; null for any other
    void ReadChild(Transform& parent);  // a reference to the child's place, which may still have to be made
    void AttachTo(Transform& parent, Object* child);  // only what was made here
    Object* ReadLocalAsset(const Type& type);         // one of this game's own, as `WriteLocalAsset` named it

private:
    struct Entry {
        ObjectSerializer* serializer;
        const Type* type;
        SerializerInput::Place payload;  // what is not read yet
        int32_t id;
        bool isMade = false;
        Object* object = nullptr;
        Transform* parent = nullptr;  // where its place belongs
    };

    SerializationDatas& datas;
    RuntimeAssetDatabase* assets = nullptr;
    SerializerInput* input = nullptr;
    std::vector<Entry> entries;
    IntDictionary<int32_t> indices{64};  // of entries that stand elsewhere than their id says
    std::vector<size_t> toFill;
    Object* beingFilled = nullptr;
    std::vector<SceneObject*> made;
    std::ptrdiff_t loose = 0;  // of them, below no other
    NonZeroIntSet madeIds{1024};

    void ReadHeaders();
    size_t IndexOf(int32_t id) const;  // behind the last one when there is none
    Object* GetObject(size_t index);
    void AddRequired(Component& component);
    void Finish(const Roots& roots);  // destroys what belongs to none of them
};
