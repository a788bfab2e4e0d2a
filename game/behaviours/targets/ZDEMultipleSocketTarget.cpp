#include "game/behaviours/targets/ZDEMultipleSocketTarget.h"
#include "engine/core/TypeBuilder.h"

bool ZDEMultipleSocketTarget::ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) {
    return NumOfChilds() < maxAcceptedItems && IsDraggableInRadius(draggable, pointerPosition);
}

void ZDEMultipleSocketTarget::Describe(TypeBuilder<ZDEMultipleSocketTarget>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMultipleSocketTarget");
    type.Base<ZDSensitiveTargetBase>();
    type.Field("maxAcceptedItems", &ZDEMultipleSocketTarget::maxAcceptedItems);
}
template struct Registered<ZDEMultipleSocketTarget>;
