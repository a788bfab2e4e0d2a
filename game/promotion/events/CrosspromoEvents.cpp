#include "game/promotion/events/CrosspromoEvents.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

Ref<CrosspromoEvents> CrosspromoEvents::Instance() {
    if (!instance) {
        SceneObject& object = SceneObject::Create("CrosspromoEvents");
        Scenes::Preserve(object);
        instance = &object.Add<CrosspromoEvents>();
    }
    return instance;
}

void CrosspromoEvents::Describe(TypeBuilder<CrosspromoEvents>& type) {
    type.Name("Game", "CrosspromoEvents");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<CrosspromoEvents>;
