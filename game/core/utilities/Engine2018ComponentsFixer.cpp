#include "game/core/utilities/Engine2018ComponentsFixer.h"
#include "engine/core/TypeBuilder.h"

void Engine2018ComponentsFixer::Describe(TypeBuilder<Engine2018ComponentsFixer>& type) {
    type.Name("Game", "Engine2018ComponentsFixer");
    type.Base<Component>();
}
template struct Registered<Engine2018ComponentsFixer>;
