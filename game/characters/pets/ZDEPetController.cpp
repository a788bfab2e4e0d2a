#include "game/characters/pets/ZDEPetController.h"
#include "engine/core/TypeBuilder.h"

void ZDEPetController::Describe(TypeBuilder<ZDEPetController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetController");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDEPetController>;
