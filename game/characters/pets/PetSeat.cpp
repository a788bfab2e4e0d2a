#include "game/characters/pets/PetSeat.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/kit/Objects.h"

void PetSeat::Soil() {
    Kit::EachBelow<ZDEPetController>(&Owner(), Inactive::Skip, [](ZDEPetController& pet) { pet.SetDirtPatterns(); });
}

void PetSeat::Rinse() {
    Kit::EachBelow<ZDEPetController>(&Owner(), Inactive::Skip, [](ZDEPetController& pet) {
        pet.removeShampooPS();
        pet.ResetDirtPatterns();
    });
}

void PetSeat::Lull() {
    Kit::EachBelow<ZDEPetController>(&Owner(), Inactive::Skip,
                                     [](ZDEPetController& pet) { pet.CloseCharacterEyes(false); });
}

void PetSeat::Describe(TypeBuilder<PetSeat>& type) {
    type.Name("Game", "PetSeat");
    type.Base<ZDBehaviour>();
    type.Method("Soil", &PetSeat::Soil);
    type.Method("Rinse", &PetSeat::Rinse);
    type.Method("Lull", &PetSeat::Lull);
}
template struct Registered<PetSeat>;
