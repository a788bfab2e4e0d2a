#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

std::string Object::Text() const {
    if (auto* object = dynamic_cast<const SceneObject*>(this)) return object->name;
    if (auto* asset = dynamic_cast<const Asset*>(this)) return asset->name;
    std::string type(TypeOf(*this).Name());
    auto* component = dynamic_cast<const Component*>(this);
    return component ? component->Owner().name + " (" + type + ")" : type;
}

std::string Object::Path() const {
    if (auto* component = dynamic_cast<const Component*>(this)) return component->Owner().Path();
    auto* object = dynamic_cast<const SceneObject*>(this);
    if (!object) return Text();
    std::string path = object->name;
    for (Transform* above = object->Place().Parent(); above; above = above->Parent())
        path.insert(0, above->Owner().name + "/");
    return path;
}

}
