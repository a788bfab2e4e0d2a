#include "game/core/world/Edition.h"
#include "engine/core/TypeBuilder.h"

void Edition::Describe(TypeBuilder<Edition>& type) {
    type.Name("Game", "Edition");
    type.Base<Component>();
    type.Field("number", &Edition::number);
}
template struct Registered<Edition>;
