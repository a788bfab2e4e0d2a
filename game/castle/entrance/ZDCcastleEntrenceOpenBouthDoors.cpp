#include "game/castle/entrance/ZDCcastleEntrenceOpenBouthDoors.h"
#include "engine/core/TypeBuilder.h"
#include "game/castle/entrance/ZDCCastleEntrenceFrontGate.h"
#include "game/castle/entrance/ZDCEntranceMetalGate.h"

void ZDCcastleEntrenceOpenBouthDoors::OnPointerDown(Object* sender, Vec2 position) {
    ZDInteractive::OnPointerDown(sender, position);
    if (Ref<SceneObject> wood = woodGate.Target())
        if (auto gate = wood->Get<ZDCCastleEntrenceFrontGate>()) gate->OpenWoodGate();
    if (Ref<SceneObject> metal = metalGate.Target())
        if (auto gate = metal->Get<ZDCEntranceMetalGate>()) gate->OpenCullis();
}

void ZDCcastleEntrenceOpenBouthDoors::Describe(TypeBuilder<ZDCcastleEntrenceOpenBouthDoors>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCcastleEntrenceOpenBouthDoors");
    type.Base<ZDInteractive>();
    type.Field("woodGate", &ZDCcastleEntrenceOpenBouthDoors::woodGate);
    type.Field("metalGate", &ZDCcastleEntrenceOpenBouthDoors::metalGate);
}
template struct Registered<ZDCcastleEntrenceOpenBouthDoors>;
