#include "game/core/sound/MuteSoundBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/sound/RoomMuteBehaviour.h"

void MuteSoundBehaviour::OnEnabled() {
    if (!_handle) _handle = RoomMuteBehaviour::GetHandle();
}
void MuteSoundBehaviour::OnDisabled() { _handle.Dispose(); }
void MuteSoundBehaviour::Describe(TypeBuilder<MuteSoundBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.MuteSoundBehaviour");
    type.Base<Component>();
}
template struct Registered<MuteSoundBehaviour>;
