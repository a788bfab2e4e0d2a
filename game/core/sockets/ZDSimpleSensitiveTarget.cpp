#include "game/core/sockets/ZDSimpleSensitiveTarget.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"

bool ZDSimpleSensitiveTarget::ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) {
    Ref<ZDIdentifier> identifier = draggable->Owner().Get<ZDIdentifier>();
    return identifier && identifier->ID == ID.ObjectID && IsDraggableInRadius(draggable, pointerPosition);
}

void ZDSimpleSensitiveTarget::Describe(TypeBuilder<ZDSimpleSensitiveTarget>& type) {
    type.Name("Game", "Zandrel.Core.ZDSimpleSensitiveTarget");
    type.Base<ZDSensitiveTargetBase>();
    type.Field("ID", &ZDSimpleSensitiveTarget::ID);
}
template struct Registered<ZDSimpleSensitiveTarget>;
