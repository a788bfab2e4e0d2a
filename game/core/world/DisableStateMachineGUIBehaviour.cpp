#include "game/core/world/DisableStateMachineGUIBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void DisableStateMachineGUIBehaviour::OnEnabled() { Owner().SetActive(false); }
void DisableStateMachineGUIBehaviour::Describe(TypeBuilder<DisableStateMachineGUIBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.DisableStateMachineGUIBehaviour");
    type.Base<Component>();
}
template struct Registered<DisableStateMachineGUIBehaviour>;
