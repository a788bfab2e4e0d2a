#include "game/core/world/DisableStateMachineGUIBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sound/MuteSoundBehaviour.h"
#include "game/core/sound/RoomMuteBehaviour.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"

void DisableStateMachineGUIBehaviour::OnEnabled() { Owner().SetActive(false); }
void DisableStateMachineGUIBehaviour::Describe(TypeBuilder<DisableStateMachineGUIBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.DisableStateMachineGUIBehaviour");
    type.Base<Component>();
}
template struct Registered<DisableStateMachineGUIBehaviour>;
