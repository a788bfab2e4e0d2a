#include "game/serialization/graph/SerializationTree.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/objects/SaveFlags.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/graph/ObjectSerializer.h"
#include "game/serialization/graph/SerializationDatas.h"

static constexpr int32_t NoEntry = INT32_MAX;  // reads as none

/// An interface element is stored as its rectangle, which knows everything that its transform does.
static Component& StoredPlace(const SceneObject& object) {
    for (Component* component : object.Components())
        if (&typeid(*component) == &typeid(UIRectangle)) return *component;
    return object.Place();
}

void SerializationTree::WriteObjects(RuntimeAssetDatabase& assetDatabase, SerializerOutput& to,
                                     std::span<SceneObject* const> roots) {
    struct Reset {  // an error must not reach the next file
        SerializationTree& self;
        ~Reset() {
            self.queue.clear();
            self.numbers.Clear();
        }
    } reset{*this};
    assets = &assetDatabase;
    output = &to;

    for (SceneObject* root : roots) AddTree(*root);
    to.Write7BitEncodedInt(static_cast<int32_t>(roots.size()));
    for (SceneObject* root : roots) Write(root, to);
    int64_t table = to.BeginSizeTrack();
    for (size_t next = 0; next < queue.size(); ++next) {
        ToSerialize item = queue[next];  // writing it adds to the queue
        to.WriteInt(item.number);
        to.WriteInt(TypeOf(*item.object).id);
        int64_t size = to.BeginSizeTrack();
        item.serializer->Write(*item.object, *this, item.isRoot);
        to.WriteSizeTrack(size);
    }
    to.WriteSizeTrack(table);
}

void SerializationTree::AddTree(SceneObject& object) {
    if (!IsSaved(object)) return;
    Component& place = StoredPlace(object);
    Add(object, true);
    Add(place, true);
    for (Transform* child : object.Place().Children()) AddTree(child->Owner());
    for (Component* component : object.Components())
        if (component != &object.Place() && component != &place && IsSaved(*component)) Add(*component, true);
}

int32_t SerializationTree::Add(Object& object, bool isRoot) {
    if (const int32_t* known = numbers.Find(object.Id())) return *known;
    ObjectSerializer* serializer = datas.GetSerializer(TypeOf(object));
    int32_t number = serializer ? static_cast<int32_t>(queue.size()) + 1 : NoEntry;
    numbers.Insert(object.Id(), number);
    if (serializer) queue.push_back({&object, number, serializer, isRoot});
    else if (isRoot) Log::Error("Cannot serialize " + object.Text(), &object);
    return number;
}

void SerializationTree::Write(Object* target, SerializerOutput& to) {
    if (!target || !IsSaved(*target)) return to.WriteNull();
    if (const int32_t* known = numbers.Find(target->Id())) return to.WriteInt(*known);
    if (Ref<Component> component = As<Component>(target)) {
        if (!IsSaved(component->Owner())) return to.WriteNull();
        if (target == &component->Place()) target = &StoredPlace(component->Owner());
    }
    to.WriteInt(Add(*target, false));
}

void SerializationTree::WriteLocalAsset(const Object& asset) {
    auto* component = dynamic_cast<const Component*>(&asset);
    int32_t identifier = assets->GetUniqueIdForAsset(component ? component->Owner() : asset);
    if (identifier != 0 && component && FirstOfClass(component->Owner(), TypeOf(asset)) != component) {
        Log::Warning("Saves can name only the first component of a class in a blueprint: " + asset.Text(), &asset);
        identifier = 0;
    }
    output->WriteInt(identifier);
}

Component* SerializationTree::FirstOfClass(const SceneObject& owner, const Type& type) {
    for (Component* component : owner.Components())
        if (&TypeOf(*component) == &type) return component;
    return nullptr;
}
