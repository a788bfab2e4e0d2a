#include "engine/scene/UsedAssets.h"
#include <unordered_map>
#include "engine/core/Storage.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/Reloadable.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

/// The fields of a class and its bases that may hold references. Most hold none.
static const std::vector<const FieldInfo*>& ReferringFields(const Type& type) {
    static std::unordered_map<const Type*, std::vector<const FieldInfo*>> known;
    auto [entry, isNew] = known.try_emplace(&type);
    for (const Type* level = &type; isNew && level; level = level->base)
        for (const FieldInfo& field : level->fields) {
            const Storage* storage = field.storage;
            while (storage->element) storage = storage->element;
            if (storage->kind == Kind::Reference || storage->kind == Kind::Record) entry->second.push_back(&field);
        }
    return entry->second;
}

void UsedAssets::AddTree(SceneObject& root) {
    if (skipped.contains(&root)) return;
    for (Component* component : root.Components())
        if (component != &root.Place()) AddFields(TypeOf(*component), static_cast<Object*>(component));
    for (Transform* child : root.Place().Children()) AddTree(child->Owner());
}

void UsedAssets::Add(Object* target) {
    if (auto* component = dynamic_cast<Component*>(target)) target = &component->Owner();
    if (auto* object = dynamic_cast<SceneObject*>(target)) {
        if (followsBlueprints && !object->InScene() && seen.insert(object).second) AddTree(*object);
    } else if (target && seen.insert(target).second) {
        if (auto* reloadable = dynamic_cast<Reloadable*>(target)) reloadables.push_back(reloadable);
        AddFields(TypeOf(*target), target);
    }
}

void UsedAssets::AddFields(const Type& type, const void* owner) {
    for (const FieldInfo* field : ReferringFields(type))
        field->Read(owner, [&](const void* value) { AddValue(*field->storage, value); });
}

void UsedAssets::AddValue(const Storage& storage, const void* value) {
    if (storage.kind == Kind::Reference) Add(storage.Target(value));
    else if (storage.kind == Kind::Record) AddFields(*storage.type, value);
    else
        for (int i = 0, count = storage.count(value); i < count; ++i)
            storage.At(const_cast<void*>(value), i, [&](void* element) { AddValue(*storage.element, element); });
}

}
