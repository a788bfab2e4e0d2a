#include "game/core/utilities/DontDestroyOnLoadBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"

void DontDestroyOnLoadBehaviour::Wake() { Scenes::Preserve(Owner()); }
void DontDestroyOnLoadBehaviour::Describe(TypeBuilder<DontDestroyOnLoadBehaviour>& type) {
    type.Name("Game", "DontDestroyOnLoadBehaviour");
    type.Base<Component>();
}
template struct Registered<DontDestroyOnLoadBehaviour>;
