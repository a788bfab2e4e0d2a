#include "game/core/sockets/ISensitive.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

void ISensitive::Wake() {
    Owner().AllBelow(sensitiveTargets);
    // What stands below a nested region belongs to that one alone.
    std::erase_if(sensitiveTargets, [this](const Ref<ZDSensitiveTargetBase>& target) {
        return target->Owner().Above<ISensitive>().Get() != this;
    });
    draggableIgnoreInterogations.Add(this, &ISensitive::ShouldIgnoreDraggable);
}

Ref<ISensitive> ISensitive::GetSensitive(Object* caller, Vec2 position,
                                         const std::vector<Ref<ISensitive>>& candidates) {
    auto* draggable = dynamic_cast<ZDDraggableObject*>(caller);
    Ref<ISensitive> winner;
    for (const Ref<ISensitive>& candidate : candidates)
        if (candidate && candidate->IsEnabled() && !(draggable && candidate->Refuses(*draggable, position)) &&
            FrontFirst(caller, winner, candidate))
            winner = candidate;
    return winner;
}

bool ISensitive::Refuses(ZDDraggableObject& draggable, Vec2 position) {
    // Who brings a toy with a class of its own, such as the claw, plays with it there: it is refused nowhere.
    if (&TypeOf(draggable) != &TypeOf<ZDDraggableObject>()) return false;
    auto* socket = dynamic_cast<ZDSocket*>(this);
    return (socket && draggable.socketIgnoreInterogations.Invoke(socket)) ||
           draggableIgnoreInterogations.Invoke(&draggable, position);
}

bool ISensitive::FrontFirst(Object* caller, ISensitive* winner, ISensitive* candidate) {
    if (!winner) return true;
    Transform* home = winner->Place().Parent();
    if (home == candidate->Place().Parent() || home == &candidate->Place()) {
        auto* draggable = dynamic_cast<ZDDraggableObject*>(caller);
        if (!draggable || !RightPlace::IsMeantFor(*draggable, *candidate)) return false;
        if (!RightPlace::IsMeantFor(*draggable, *winner)) return true;
    }
    return RenderUtilities::IsAInFront(candidate->SortingGroup(), winner->SortingGroup());
}

bool ISensitive::ShouldIgnoreDraggable(ZDDraggableObject* draggable, Vec2 position) {
    for (const Ref<ZDSensitiveTargetBase>& target : sensitiveTargets) {
        if (!target || !target->ShouldValidate(*this) || !target->ValidateDraggable(draggable, position)) continue;
        if (HoveringData* data = GetHoverData(draggable)) data->activeTarget = target;
        return false;
    }
    return !sensitiveTargets.empty();
}

Ref<ZDSensitiveTargetBase> ISensitive::GetTarget(ZDDraggableObject* draggable) {
    for (const Ref<ZDSensitiveTargetBase>& target : sensitiveTargets)
        if (target && target->ShouldValidate(*this) && target->ValidateDraggable(draggable, target->TestPoint()))
            return target;
    return nullptr;
}

HoveringData* ISensitive::GetHoverData(const ZDDraggableObject* draggable) {
    auto found = std::ranges::find(sensedObjects, draggable ? draggable->Id() : 0, &HoveringData::draggable);
    return found == sensedObjects.end() ? nullptr : &*found;
}

float ISensitive::GetHoverTime(const ZDDraggableObject* draggable) {
    HoveringData* data = GetHoverData(draggable);
    return data ? data->hoverTime : 0;
}

void ISensitive::EnterRegion(Object*, ZDDraggableObject* draggable, Vec2 position) {
    HoveringData data{draggable->Id()};
    for (const Ref<ZDSensitiveTargetBase>& target : sensitiveTargets)
        if (target && target->ShouldValidate(*this) && target->ValidateDraggable(draggable, position))
            data.activeTarget = target;
    if (HoveringData* old = GetHoverData(draggable)) *old = data;
    else sensedObjects.push_back(data);
}

// What is brought to a thing in another finger is seen before it, whichever was taken first.
void ISensitive::HoldOverRegion(Object*, ZDDraggableObject* draggable, Vec2 position) {
    constexpr int BeforeHolder = 100;  // more than there are fingers; each frame begins with the order by fingers
    if (ZDDraggableObject::IsInFinger(*this)) draggable->SetSortingOrder(draggable->SortingOrder() + BeforeHolder);
    if (HoveringData* data = GetHoverData(draggable)) {
        data->hoverTime += Clock::FrameTime;
        data->pointerPosition = position;
    }
}

void ISensitive::LeaveRegion(Object*, ZDDraggableObject* draggable, Vec2) {
    std::erase_if(sensedObjects, [&](const HoveringData& data) { return data.draggable == draggable->Id(); });
}

bool ISensitive::HasPart(const IRequireOrderAndLayerUpdate& over) const {
    auto* draggable = dynamic_cast<const ZDDraggableObject*>(&over);
    return ZDUtilities::IsChildOf(over, *this) || (draggable && draggable->HaveASocketParent());
}

bool ISensitive::BelongsTo(const IRequireOrderAndLayerUpdate& over) const {
    const Transform *home = Place().Parent(), *above = over.Place().Parent();
    return HasPart(over) || (home && above && ZDUtilities::IsChildOf(*above, *home));
}

void ISensitive::DragOverRegion(Object*, ZDDraggableObject*, Vec2) {}
void ISensitive::DropOverRegion(Object*, ZDDraggableObject*, Vec2) {}

void ISensitive::Describe(TypeBuilder<ISensitive>& type) {
    type.Name("Game", "Zandrel.Core.ISensitive");
    type.Base<IRequireOrderAndLayerUpdate>();
    type.Field("eventCollider", &ISensitive::eventCollider);
}
template struct Registered<ISensitive>;
