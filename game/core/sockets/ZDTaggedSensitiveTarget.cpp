#include "game/core/sockets/ZDTaggedSensitiveTarget.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDTaggedSensitiveTarget::Wake() {
    FillFromParent(parentSocket);
    if (parentSocket) parentSocket->OnBeforeReceivedObject.Add(this, &ZDTaggedSensitiveTarget::BeforeReceivedObject);
}

bool ZDTaggedSensitiveTarget::ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) {
    bool fits = (IsComppatibleWith(Hover) && draggable->ContainsHoverTag(tagName)) ||
                (IsComppatibleWith(Socket) && draggable->ContainsSocketTag(tagName));
    return fits && IsDraggableInRadius(draggable, pointerPosition);
}

void ZDTaggedSensitiveTarget::BeforeReceivedObject(Object*, ZDDraggableObject* draggable) {
    const HoveringData* hover = parentSocket->GetHoverData(draggable);
    if (!discardLast || !hover || hover->activeTarget.Get() != this) return;
    for (const Ref<ZDDraggableObject>& held : DraggablesList())
        if (held && held.Get() != draggable) parentSocket->Discard(held);
}

void ZDTaggedSensitiveTarget::Describe(TypeBuilder<ZDTaggedSensitiveTarget>& type) {
    type.Name("Game", "Zandrel.Core.ZDTaggedSensitiveTarget");
    type.Base<ZDSensitiveTargetBase>();
    type.Field("tagName", &ZDTaggedSensitiveTarget::tagName);
    type.Field("discardLast", &ZDTaggedSensitiveTarget::discardLast);
    type.Field("parentSocket", &ZDTaggedSensitiveTarget::parentSocket);
}
template struct Registered<ZDTaggedSensitiveTarget>;
