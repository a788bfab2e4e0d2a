#include "game/core/sockets/ZDHoverDetect.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

void ZDHoverDetect::OnPointerHold(Object*, Vec2 position) {
    Ref<ZDDraggableObject> draggable = Draggable();
    if (!draggable || !targetPoint) return;
    Ref<ISensitive> region =
        draggable->Physics()->GetSensitiveUnderMe(draggable, targetPoint->WorldPosition(), true, castRadius);
    auto* input = dynamic_cast<IRequireOrderAndLayerUpdate*>(draggable->Physics()->IsOverIInput(position).Get());
    if (input && region && RenderUtilities::IsAInFront(input->SortingGroup(), region->SortingGroup()) &&
        !region->BelongsTo(*input))
        region = nullptr;

    Ref<ZDHovering> found = dynamic_cast<ZDHovering*>(region.Get());
    if (found != currentHovering) {
        hoverTime = 0;
        OnOverHoverExit.Raise(this, currentHovering);
        currentHovering = found;
        if (region && IsAlive()) OnOverHoverEnter.Raise(this, found);
    } else if (found) {
        hoverTime += Clock::FrameTime;
        OnOverHoverHold.Raise(this, found);
    }
}

void ZDHoverDetect::OnPointerDrag(Object*, Vec2) {
    if (currentHovering) OnOverHoverDrag.Raise(this, currentHovering);
}

void ZDHoverDetect::CallOnOverHoverHold(ZDHovering* hover) { OnOverHoverHold.Raise(this, hover); }

void ZDHoverDetect::Describe(TypeBuilder<ZDHoverDetect>& type) {
    type.Name("Game", "Zandrel.Core.ZDHoverDetect");
    type.Base<ZDInteractive>();
    type.Field("targetPoint", &ZDHoverDetect::targetPoint);
    type.Field("castRadius", &ZDHoverDetect::castRadius);
    type.Field("currentHovering", &ZDHoverDetect::currentHovering);
    type.Event("OnOverHoverEnter", &ZDHoverDetect::OnOverHoverEnter);
    type.Event("OnOverHoverExit", &ZDHoverDetect::OnOverHoverExit);
    type.Event("OnOverHoverHold", &ZDHoverDetect::OnOverHoverHold);
    type.Event("OnOverHoverDrag", &ZDHoverDetect::OnOverHoverDrag);
    type.Field("hoverTime", &ZDHoverDetect::hoverTime);
}
template struct Registered<ZDHoverDetect>;
