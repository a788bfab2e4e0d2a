#include "game/behaviours/targets/ZDEMultipleSocketPositionWithID.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/utilities/ZDUtilities.h"

bool ZDEMultipleSocketPositionWithID::ValidateDraggable(ZDDraggableObject* draggable, Vec2) {
    Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*draggable);
    return identifier && identifier->ID == ID.ObjectID;
}

void ZDEMultipleSocketPositionWithID::Describe(TypeBuilder<ZDEMultipleSocketPositionWithID>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMultipleSocketPositionWithID");
    type.Base<ZDSensitiveTargetBase>();
    type.Field("ID", &ZDEMultipleSocketPositionWithID::ID);
}
template struct Registered<ZDEMultipleSocketPositionWithID>;
