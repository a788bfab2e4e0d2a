#include "game/characters/pets/PetSocketData.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/poses/Pose.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"

void PetSocketData::Describe(TypeBuilder<PetSocketData>& type) {
    using Self = PetSocketData;
    type.Name("Game", "Zandrel.Extensions.ZDEPetController+PetSocketData");
    type.Field("hat", &Self::hat).Mark(PostitionSaveAttribute);
    type.Field("mouth", &Self::mouth).Mark(PostitionSaveAttribute);
    type.Field("shoesFront", &Self::shoesFront).Mark(PostitionSaveAttribute);
    type.Field("shoesBack", &Self::shoesBack).Mark(PostitionSaveAttribute);
    type.Field("outfit", &Self::outfit).Mark(PostitionSaveAttribute);
    type.Field("neck", &Self::neck).Mark(PostitionSaveAttribute);
    type.Field("glasses", &Self::glasses).Mark(PostitionSaveAttribute);
}
template struct Registered<PetSocketData>;
