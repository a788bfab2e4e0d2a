#include "game/behaviours/targets/ZDESimpleSensitiveTargetLists.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/utilities/ZDUtilities.h"

bool ZDESimpleSensitiveTargetLists::ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) {
    Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*draggable);
    if (!identifier || NumOfChilds() >= maxAcceptedItems) return false;
    bool isListed = std::ranges::find(IDList, identifier->ID, &ZDIdentifierHolder::ObjectID) != IDList.end();
    return isListed && IsDraggableInRadius(draggable, pointerPosition);
}

void ZDESimpleSensitiveTargetLists::Describe(TypeBuilder<ZDESimpleSensitiveTargetLists>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESimpleSensitiveTargetLists");
    type.Base<ZDSensitiveTargetBase>();
    type.Field("maxAcceptedItems", &ZDESimpleSensitiveTargetLists::maxAcceptedItems);
    type.Field("IDList", &ZDESimpleSensitiveTargetLists::IDList);
}
template struct Registered<ZDESimpleSensitiveTargetLists>;
