#pragma once
#include <memory>
#include <span>
#include "game/core/Engine.h"

class ObjectSerializer;
class USerializer;

/// Claims some classes of objects and says how they are stored. Lower orders are asked first.
struct InstanceProvider {
    int order;
    bool (*claims)(const Type& type);
    std::shared_ptr<ObjectSerializer> (*make)(const Type& type, USerializer& serializer);

    static std::span<const InstanceProvider> All();  // by order
};
