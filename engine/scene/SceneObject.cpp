#include "engine/scene/SceneObject.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"

namespace engine {

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    SceneObject& object = LifeCycle::CreateLoose(std::move(name), parent);
    if (!parent) LifeCycle::Attach(object, nullptr, &Scenes::Active());
    return object;
}

void SceneObject::SetLayer(int number) {
    if (number < 0 || number > 31) return Log::Error("There is no layer " + std::to_string(number), this);
    if (number == layer) return;
    layer = number;
    place->MarkChanged();
}

void SceneObject::SetActive(bool value) {
    if (value == active) return;
    active = value;
    LifeCycle::Inherit(*this, scene);
    place->MarkChanged();
    SceneObject* self = this;
    LifeCycle::Follow({&self, 1});
}

Component& SceneObject::Add(const Type& type) {
    for (const Type* by = &type; by; by = by->base)
        for (const Type* required : by->required)
            if (!Has(*required)) Add(*required);
    Component& component = LifeCycle::AddAsleep(*this, type);
    LifeCycle::Follow(component);
    return component;
}

bool SceneObject::Has(const Type& type) const {
    for (Component* component : components)
        if (TypeOf(*component).Is(type)) return true;
    return false;
}

void SceneObject::Describe(TypeBuilder<SceneObject>& type) {
    type.Name("Engine", "SceneObject");
    type.Base<Object>();
}

}

template struct Registered<engine::SceneObject>;
