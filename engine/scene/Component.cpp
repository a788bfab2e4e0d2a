#include "engine/scene/Component.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/ClassSteps.h"

namespace engine {

Transform& Component::Place() const { return owner->Place(); }

void Component::SetEnabled(bool value) {
    if (value == enabled) return;
    enabled = value;
    LifeCycle::Follow(*this);
}

void Component::SetResting(bool value) {
    if (isOn && started) ClassSteps::SetRunning(*this, !value);
}

void Component::Describe(TypeBuilder<Component>& type) {
    type.Name("Engine", "Component");
    type.Base<Object>();
}

}

template struct Registered<engine::Component>;
