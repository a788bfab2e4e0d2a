#include "game/behaviours/actions/InstantAction.h"
#include "engine/content/ContentBuilder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void InstantAction::Enter() {
    Finish();  // first: an event that it sends may enter this very state anew
    Act();
}

Object* InstantAction::ComponentOf(const ObjectTarget& target, const Type& type) const {
    Ref<SceneObject> object = target.Get(*this);
    return object ? PartOf(*object, type) : nullptr;
}

bool InstantAction::IsEmpty(const Value& value) { return value.Fits<Ref<Object>>() && !value.To<Ref<Object>>(); }

void InstantAction::Describe(TypeBuilder<InstantAction>& type) {
    type.Name("Game", "InstantAction");
    type.Base<StateAction>();
}
template struct Registered<InstantAction>;
