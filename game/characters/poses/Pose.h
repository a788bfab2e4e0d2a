#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Quaternion.h"
#include "game/core/Engine.h"

/// Marks a described field whose component is placed by pose data: `type.Field(...).Mark(PostitionSaveAttribute)`.
inline constexpr const char* PostitionSaveAttribute = "PostitionSave";

/// Where one part of a body is in one posture.
struct ComponentData {
    Vec3 localPosition;
    Quaternion localRotation;
    Vec3 localScale{1, 1, 1};
    std::vector<std::string> path;  // the fields that lead from the doll or pet to the part: "socketData", "hat"

    static void Describe(TypeBuilder<ComponentData>& type);
};

/// Poses of anything whose parts are reached through its described fields.
namespace Pose {
using FoundPart = std::function<void(Component& part, const std::vector<std::string>& path)>;

void Apply(const Object& body, std::span<const ComponentData> pose);  // skips the parts that the body lacks
std::vector<ComponentData> Capture(const Object& body);

void GetFields(const Object& body, const FoundPart& found);  // every marked part that is there
Ref<Object> GetObjectFromPath(const Object& body, std::span<const std::string> path);
}
