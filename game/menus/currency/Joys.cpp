#include "game/menus/currency/Joys.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void Joys::CelebrateHere() { Celebrate(Place().WorldPosition()); }

void Joys::Describe(TypeBuilder<Joys>& type) {
    type.Name("Game", "Joys");
    type.Base<Component>();
    type.Method("Celebrate", &Joys::CelebrateHere);
}
template struct Registered<Joys>;
