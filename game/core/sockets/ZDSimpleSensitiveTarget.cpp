#include "game/core/sockets/ZDSimpleSensitiveTarget.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDObjectsSocket.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDTaggedSensitiveTarget.h"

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
