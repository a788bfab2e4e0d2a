#include "game/runtime/marks/Reserialize.h"
#include "engine/core/TypeBuilder.h"

void Reserialize::Describe(TypeBuilder<Reserialize>& type) {
    type.Name("Game", "Reserialize");
    type.Base<Component>();
}
template struct Registered<Reserialize>;
