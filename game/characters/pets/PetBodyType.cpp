#include "game/characters/pets/PetBodyType.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/Engine.h"

void Describe(TypeBuilder<PetBodyType>& type) {
    using enum PetBodyType;
    type.Name("Game", "Zandrel.Extensions.ZDEPetController+PetBodyType");
    type.Choice("Dog", Dog);
    type.Choice("Cat", Cat);
    type.Choice("Hamster", Hamster);
    type.Choice("Bird", Bird);
    type.Choice("Lizard", Lizard);
    type.Choice("Sloth", Sloth);
    type.Choice("Bunny", Bunny);
}
template struct Registered<PetBodyType>;
