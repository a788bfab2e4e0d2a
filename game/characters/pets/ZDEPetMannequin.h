#pragma once
#include "game/characters/CharacterTypes.h"
#include "game/characters/pets/PetBodyType.h"
#include "game/characters/pets/PetSocketData.h"
#include "game/core/objects/ZDBehaviour.h"

/// A stand in the shape of a pet, on which pet clothes look as they would on that kind in that posture.
class ZDEPetMannequin : public ZDBehaviour {
public:
    PetBodyType bodyType{};
    ClothStateType outfitState = ClothStateType::Standing;
    PetSocketData socketData;

    bool Shows(PetBodyType kind, CharState posture) const;
    void RemoveItem(Object* sender, ZDDraggableObject* draggable);  // an outfit that leaves it folds up and drops

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ZDEPetMannequin>& type);
    friend TypeAccess;
};
