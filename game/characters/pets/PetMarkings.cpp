#include "game/characters/pets/PetMarkings.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "game/characters/pets/ZDEPetController.h"

void PetMarkings::Show(Sprite* sitting, Sprite* standing) {
    ZDEPetController& pet = *Owner().Get<ZDEPetController>();
    // Else they would show only when it next sits down or gets up.
    if (pet.ApplyPatterns(sitting, standing)) pet.ForceUpdateSprites();
}

void PetMarkings::Describe(TypeBuilder<PetMarkings>& type) {
    type.Name("Game", "PetMarkings");
    type.Base<ZDBehaviour>();
    type.Field("ownSitting", &PetMarkings::ownSitting);
    type.Field("ownStanding", &PetMarkings::ownStanding);
    type.Field("starsSitting", &PetMarkings::starsSitting);
    type.Field("starsStanding", &PetMarkings::starsStanding);
}
template struct Registered<PetMarkings>;
