#include "game/serialization/graph/DeserializationTree.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/field/TypeExtensions.h"
#include "game/serialization/graph/ObjectSerializer.h"
#include "game/serialization/graph/SerializationDatas.h"
#include "game/serialization/graph/SerializationTree.h"

/// The type "Edition", a mark that older saves are full of. Nothing is lost with it.
static constexpr int32_t FormerMark = -1679699755;

// A room's objects do not fit into the processor's cache, so whoever looks at all of them once more pays for it.

DeserializationTree::Roots DeserializationTree::ReadObjects(RuntimeAssetDatabase& assetDatabase,
                                                            SerializerInput& from) {
    struct Cleaner {  // after errors, too
        DeserializationTree& self;
        Roots roots;
        ~Cleaner() { self.Finish(roots); }
    } result{*this, {}};
    assets = &assetDatabase;
    input = &from;

    std::vector<int32_t> rootIds(from.ReadCount());
    for (int32_t& id : rootIds) id = from.ReadInt();
    ReadHeaders();
    auto end = from.Here();

    for (size_t i = 0; i < entries.size(); ++i)  // assets wait until somebody refers to them
        if (entries[i].serializer && entries[i].type->Is(TypeOf<Component>())) GetObject(i);
    for (size_t next = 0; next < toFill.size(); ++next) {
        if (next + 8 < toFill.size()) __builtin_prefetch(entries[toFill[next + 8]].object);
        Entry& entry = entries[toFill[next]];
        from.SetPosition(entry.payload);
        beingFilled = entry.object;
        entry.serializer->Fill(*entry.object, *this);
    }
    from.SetPosition(end);
    for (size_t index : toFill)
        if (TypeExtensions::TypeRequiresComponents(*entries[index].type))
            AddRequired(static_cast<Component&>(*entries[index].object));

    for (int32_t id : rootIds) {
        Object* object = GetObject(IndexOf(id));
        SceneObject* root = object && madeIds.Contains(object->Id()) ? static_cast<SceneObject*>(object) : nullptr;
        result.roots.push_back(root && !root->Place().Parent() ? root : nullptr);
    }
    return result.roots;
}

void DeserializationTree::ReadHeaders() {
    SerializerInput::Place tableEnd;
    if (!input->BeginReadSize(tableEnd)) return;
    auto start = input->Here();
    input->Bytes(static_cast<size_t>(input->Left()));  // all at once: it is read in several rounds
    input->SetPosition(start);
    while (input->Left() > 0) {
        int32_t id = input->ReadInt(), typeId = input->ReadInt();
        SerializerInput::Place next;
        if (!input->BeginReadSize(next)) continue;
        const Type* type = Type::ById(typeId);
        ObjectSerializer* serializer = type ? datas.GetSerializer(*type) : nullptr;
        if (!serializer && typeId != FormerMark)
            Log::Error("Deserializer for " + std::to_string(typeId) + " not found, skipping object!");
        entries.push_back({serializer, type, input->Here(), id});
        if (id != 0 && id != static_cast<int32_t>(entries.size()))
            indices.Add(id, static_cast<int32_t>(entries.size()) - 1);
        input->SetPosition(next);
    }
    input->SetPosition(tableEnd);
}

/// Our own streams number the entries from 1 on. Any other number is looked up.
size_t DeserializationTree::IndexOf(int32_t id) const {
    if (indices.Count() > 0)
        if (const int32_t* index = indices.Find(id)) return static_cast<size_t>(*index);
    auto index = static_cast<size_t>(id) - 1;
    return index < entries.size() && entries[index].id == id ? index : entries.size();
}

Object* DeserializationTree::GetObject(size_t index) {
    if (index == entries.size()) return nullptr;
    Entry& entry = entries[index];
    if (entry.isMade || !entry.serializer) return entry.object;
    entry.isMade = true;
    auto back = input->Here();
    input->SetPosition(entry.payload);
    entry.object = entry.serializer->Create(*this);
    entry.payload = input->Here();
    if (entry.object && input->Left() > 0) toFill.push_back(index);
    if (entry.parent) AttachTo(*entry.parent, entry.object);
    input->SetPosition(back);
    return entry.object;
}

Object* DeserializationTree::Read(SerializerInput& from) { return GetObject(IndexOf(from.ReadInt())); }

SceneObject& DeserializationTree::MakeSceneObject(std::string name) {
    SceneObject& object = LifeCycle::CreateLoose(std::move(name));
    made.push_back(&object);
    ++loose;
    madeIds.Insert(object.Id());
    return object;
}

SceneObject* DeserializationTree::ReadOwner() {
    Object* owner = Read(*input);
    return owner && madeIds.Contains(owner->Id()) ? static_cast<SceneObject*>(owner) : nullptr;
}

void DeserializationTree::ReadChild(Transform& parent) {
    size_t index = IndexOf(input->ReadInt());
    if (index == entries.size()) return;
    if (entries[index].isMade) AttachTo(parent, entries[index].object);
    else entries[index].parent = &parent;
}

void DeserializationTree::AttachTo(Transform& parent, Object* child) {
    auto* place = static_cast<Component*>(Cast(child, TypeOf<Component>()));
    if (!place || !madeIds.Contains(place->Owner().Id())) return;
    bool wasLoose = !place->Place().Parent();
    place->Place().SetParent(&parent, Keep::Local);
    if (wasLoose && place->Place().Parent()) --loose;
}

Object* DeserializationTree::ReadLocalAsset(const Type& type) {
    int32_t identifier = input->ReadInt();
    input->Skip(input->Left());
    Object* asset = assets->GetCachedLocalAsset(identifier);
    if (type.Is(TypeOf<Component>())) {
        SceneObject* owner = As<SceneObject>(asset);
        asset = owner ? SerializationTree::FirstOfClass(*owner, type) : nullptr;
    }
    return assets->ReportIfNone(asset, identifier);
}

/// A class may have come to require another one after the object was stored.
void DeserializationTree::AddRequired(Component& component) {
    for (const Type* type = &TypeOf(component); type; type = type->base) {
        for (const Type* required : type->required) {
            SceneObject& owner = component.Owner();
            auto isRequired = [&](Component* other) { return TypeOf(*other).Is(*required); };
            if (std::ranges::none_of(owner.Components(), isRequired))
                AddRequired(LifeCycle::AddAsleep(owner, *required));
        }
    }
}

void DeserializationTree::Finish(const Roots& roots) {
    std::vector<Ref<SceneObject>> lost;
    auto isRoot = [&](const SceneObject* object) {
        return std::ranges::find(roots, object, &Ref<SceneObject>::Get) != roots.end();
    };
    if (loose > std::ranges::count_if(roots, &Ref<SceneObject>::IsAlive))
        for (SceneObject* object : made)
            if (!object->Place().Parent() && !isRoot(object)) lost.push_back(object);
    for (const auto& object : lost) DestroyNow(object);
    made.clear();
    loose = 0;
    beingFilled = nullptr;
    madeIds.Clear();
    entries.clear();
    toFill.clear();
    indices.Clear();
}

void DeserializationTree::Activate(const Roots& roots, Transform* parent, Keep keep) {
    for (SceneObject* root : roots) {
        if (!root) continue;
        if (roots.size() > 1) root->SetActive(false);
        if (parent) root->Place().SetParent(parent, keep);
        else LifeCycle::Enter({&root, 1}, Scenes::Active());
    }
    for (const auto& root : roots)
        if (root) root->SetActive(true);
}

DeserializationTree::Roots DeserializationTree::LoadObjects(RuntimeAssetDatabase& assets, SerializerInput& input,
                                                            Transform* parent) {
    Roots roots = ReadObjects(assets, input);
    Activate(roots, parent, Keep::World);
    return roots;
}
