// How trees are put together, the part of LifeCycle without callbacks.
#include <algorithm>
#include "engine/core/Type.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

SceneObject& LifeCycle::CreateLoose(std::string name, SceneObject* parent) {
    if (parent && !parent->IsAlive()) ThrowNone(TypeOf<SceneObject>());
    auto& object = *new SceneObject;
    object.name = std::move(name);
    object.components.reserve(4);  // most have two to four
    object.place = static_cast<Transform*>(&AddAsleep(object, TypeOf<Transform>()));
    Attach(object, parent, nullptr);
    return object;
}

Component& LifeCycle::AddAsleep(SceneObject& object, const Type& type) {
    auto& component = static_cast<Component&>(*type.Create());
    component.owner = &object;
    component.type = &type;
    object.components.push_back(&component);
    if (IPlacer* placer = component.AsPlacer()) {
        Vec3 at = object.place->Position();
        object.place->SetPlacer(placer);
        object.place->SetPosition(at);
    }
    return component;
}

void LifeCycle::Enter(std::span<SceneObject* const> roots, Scene& scene) {
    for (SceneObject* root : roots) Attach(*root, nullptr, &scene);
    Follow(roots);
}

bool LifeCycle::Attach(SceneObject& object, SceneObject* parent, Scene* scene) {
    Transform& place = *object.place;
    place.parent = parent ? parent->place : nullptr;
    if (parent) parent->place->children.push_back(&place);
    else if (scene) scene->roots.push_back(&object);
    place.MarkChanged();
    return Inherit(object, parent ? parent->scene : scene);
}

void LifeCycle::Detach(SceneObject& object) {
    Transform& place = *object.place;
    if (place.parent) std::erase(place.parent->children, &place);
    else if (object.scene) std::erase(object.scene->roots, &object);
    place.parent = nullptr;
}

void LifeCycle::Reorder(SceneObject& object, int index) {
    auto move = [&](auto& siblings, auto* self) {
        auto from = std::ranges::find(siblings, self),
             to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
        if (from < to) std::rotate(from, from + 1, to + 1);
        else std::rotate(to, from, from + 1);
        if (from != to) object.place->MarkChanged();
    };
    if (object.place->parent) move(object.place->parent->children, object.place);
    else if (object.scene) move(object.scene->roots, &object);
}

bool LifeCycle::Inherit(SceneObject& object, Scene* scene) {
    const SceneObject* above = object.place->parent ? object.place->parent->owner : nullptr;
    bool doomed = object.condemned || (above ? above->doomed : scene && scene->doomed);
    bool switchedOn = object.active && (!above || above->switchedOn);
    if (doomed == object.doomed && switchedOn == object.switchedOn && scene == object.scene) return false;

    object.doomed = doomed;
    object.switchedOn = switchedOn;
    object.scene = scene;
    for (Transform* child : object.place->children) Inherit(*child->owner, scene);
    return true;
}

}
