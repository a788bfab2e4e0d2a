#include "game/core/world/ApplicationEvents.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

Ref<ApplicationEvents> ApplicationEvents::instance;

Ref<ApplicationEvents> ApplicationEvents::Instance() {
    if (!instance) {
        SceneObject& object = SceneObject::Create("ApplicationEvents");
        Scenes::Preserve(object);
        instance = &object.Add<ApplicationEvents>();
    }
    return instance;
}

void ApplicationEvents::Start() { _started = true; }

void ApplicationEvents::OnPause(bool pause) {
    if (_started) (pause ? Pause : Unpause).Invoke();
}

void ApplicationEvents::Describe(TypeBuilder<ApplicationEvents>& type) {
    type.Name("Game", "Zandrel.Core.ApplicationEvents");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<ApplicationEvents>;
