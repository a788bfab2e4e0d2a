#include "game/characters/pets/PetSeat.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/pets/PetMarkings.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/pets/ZDEPetDataHolder.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

// Of several in a tub, the first has the seat. The others sit in the water beside it.
const SceneObject* PetSeat::Furniture() const {
    const Transform* above = Place().Parent();
    return above ? &above->Owner() : &Owner();
}

void PetSeat::Soil() {
    Kit::EachBelow<ZDEPetController>(Furniture(), Inactive::Skip, [](ZDEPetController& pet) { pet.SetDirtPatterns(); });
}

int PetSeat::NextColour() {
    return colour = Kit::Wrapped(colour + 1, Kit::Count(ZDEPetDataHolder::InstanceOrAsset()->colorPalette));
}

void PetSeat::Paint() {
    Kit::EachBelow<ZDEPetController>(Furniture(), Inactive::Skip,
                                     [&](ZDEPetController& pet) { pet.Dye(0, NextColour()); });
}

void PetSeat::Stamp() {
    Kit::EachBelow<PetMarkings>(Furniture(), Inactive::Skip, [&](PetMarkings& markings) {
        markings.ShowStars();
        markings.Owner().Get<ZDEPetController>()->Dye(1, NextColour());
    });
}

void PetSeat::Clean(ZDEPetController& pet) {
    pet.removeShampooPS();
    pet.ResetDirtPatterns();
    pet.ResetDye(true);
    if (Ref<PetMarkings> markings = pet.Owner().Get<PetMarkings>()) markings->ShowOwn();
}

void PetSeat::Rinse() { Kit::EachBelow<ZDEPetController>(Furniture(), Inactive::Skip, &PetSeat::Clean); }

void PetSeat::Lull() {
    Kit::EachBelow<ZDEPetController>(Furniture(), Inactive::Skip,
                                     [](ZDEPetController& pet) { pet.CloseCharacterEyes(false); });
}

void PetSeat::Describe(TypeBuilder<PetSeat>& type) {
    type.Name("Game", "PetSeat");
    type.Base<ZDBehaviour>();
    type.Method("Soil", &PetSeat::Soil);
    type.Method("Paint", &PetSeat::Paint);
    type.Method("Stamp", &PetSeat::Stamp);
    type.Method("Rinse", &PetSeat::Rinse);
    type.Method("Lull", &PetSeat::Lull);
}
template struct Registered<PetSeat>;
