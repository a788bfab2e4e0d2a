#include "game/characters/poses/Pose.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

namespace {
Object* FollowPath(const Type& type, const void* owner, std::span<const std::string> path) {
    const FieldInfo* field = path.empty() ? nullptr : type.Field(path.front());
    if (!field) return nullptr;
    Object* found = nullptr;
    field->Read(owner, [&](const void* value) {
        if (field->storage->kind == Kind::Record) {
            found = FollowPath(*field->storage->type, value, path.subspan(1));
        } else if (field->storage->kind == Kind::Reference) {
            found = field->storage->Target(value);
            if (found && path.size() > 1) found = FollowPath(TypeOf(*found), found, path.subspan(1));
        }
    });
    return found;
}

// Goes down into records only: references lead on to the whole scene, and in circles.
void FindMarkedParts(const Type& type, const void* owner, std::vector<std::string>& path,
                     const Pose::FoundPart& found) {
    if (type.base) FindMarkedParts(*type.base, owner, path, found);
    for (const FieldInfo& field : type.fields) {
        path.push_back(field.name);
        field.Read(owner, [&](const void* value) {
            if (field.storage->kind == Kind::Record) FindMarkedParts(*field.storage->type, value, path, found);
            if (field.storage->kind != Kind::Reference || !field.HasMark(PostitionSaveAttribute)) return;
            if (Ref<Component> part = As<Component>(field.storage->Target(value))) found(*part, path);
        });
        path.pop_back();
    }
}
}

namespace Pose {

Ref<Object> GetObjectFromPath(const Object& body, std::span<const std::string> path) {
    return FollowPath(TypeOf(body), &body, path);
}

void GetFields(const Object& body, const FoundPart& found) {
    std::vector<std::string> path;
    FindMarkedParts(TypeOf(body), &body, path, found);
}

void Apply(const Object& body, std::span<const ComponentData> pose) {
    for (const ComponentData& data : pose) {
        Ref<Component> part = As<Component>(GetObjectFromPath(body, data.path));
        if (!part) continue;
        part->Place().SetPosition(data.localPosition);
        part->Place().SetRotation(data.localRotation);
        part->Place().SetScale(data.localScale);
    }
}

std::vector<ComponentData> Capture(const Object& body) {
    std::vector<ComponentData> pose;
    GetFields(body, [&](Component& part, const std::vector<std::string>& path) {
        pose.push_back({part.Place().Position(), part.Place().Rotation(), part.Place().Scale(), path});
    });
    return pose;
}

}

void ComponentData::Describe(TypeBuilder<ComponentData>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterDataHolder+PositionInfos+StateSave+ComponentData");
    type.Field("localPosition", &ComponentData::localPosition);
    type.Field("localRotation", &ComponentData::localRotation);
    type.Field("localScale", &ComponentData::localScale);
    type.Field("path", &ComponentData::path);
}
template struct Registered<ComponentData>;
