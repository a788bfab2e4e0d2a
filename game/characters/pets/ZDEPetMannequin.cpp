#include "game/characters/pets/ZDEPetMannequin.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/pets/ZDEPetWearable.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEPetMannequin::Wake() {
    if (socketData.outfit) socketData.outfit->OnRemovedObject.Add(this, &ZDEPetMannequin::RemoveItem);
}

bool ZDEPetMannequin::Shows(PetBodyType kind, CharState posture) const {
    return kind == bodyType && ((posture == CharState::Standing && outfitState == ClothStateType::Standing) ||
                                (posture == CharState::Sitting && outfitState == ClothStateType::Sitting));
}

void ZDEPetMannequin::RemoveItem(Object* sender, ZDDraggableObject* draggable) {
    if (!draggable || sender != socketData.outfit.Get()) return;
    if (Ref<ZDEPetWearable> wearable = draggable->Owner().Get<ZDEPetWearable>()) wearable->UpdateLook(true);
    if (!draggable->isMoving) socketData.outfit->Discard(draggable);  // what a finger takes stays in the finger
    draggable->ResetTransScaleAndRotationToDefault();
}

void ZDEPetMannequin::Describe(TypeBuilder<ZDEPetMannequin>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetMannequin");
    type.Base<ZDBehaviour>();
    type.Field("bodyType", &ZDEPetMannequin::bodyType);
    type.Field("outfitState", &ZDEPetMannequin::outfitState);
    type.Field("socketData", &ZDEPetMannequin::socketData);
}
template struct Registered<ZDEPetMannequin>;
