#pragma once
#include <vector>
#include "game/core/objects/IRequireOrderAndLayerUpdate.h"
#include "game/core/utilities/ObjectInterogation.h"

class ZDDraggableObject;
class ZDSensitiveTargetBase;

/// What a region remembers of a draggable that is held over it.
struct HoveringData {
    int32_t draggable = 0;  // its Id()
    Ref<ZDSensitiveTargetBase> activeTarget;
    float hoverTime = 0;
    bool wasUsed = false;  // something has come of it: a bite, a sip, a stroke of the brush
    Vec2 pointerPosition{};
};

/// A region that senses held draggables: a socket takes them in, a hover region only notices.
/// A held draggable is over one region at a time. It calls the region hooks itself; a socket that is
/// also its current socket hears them twice a frame, so its hover time runs at double speed.
class ISensitive : public IRequireOrderAndLayerUpdate {
public:
    using HoveringData = ::HoveringData;

    std::vector<HoveringData> sensedObjects;
    std::vector<Ref<ZDSensitiveTargetBase>> sensitiveTargets;  // its own, found at wake
    ObjectInterogation<ZDDraggableObject*, Vec2> draggableIgnoreInterogations;
    Ref<Collider> eventCollider;

    // The one region that `caller` is over: vetoes, tags, then what is drawn in front.
    static Ref<ISensitive> GetSensitive(Object* caller, Vec2 position, const std::vector<Ref<ISensitive>>& candidates);
    static bool FrontFirst(Object* caller, ISensitive* winner, ISensitive* candidate);

    bool Refuses(ZDDraggableObject& draggable, Vec2 position);  // one of the two has a veto
    bool ShouldIgnoreDraggable(ZDDraggableObject* draggable, Vec2 position);
    Ref<ZDSensitiveTargetBase> GetTarget(ZDDraggableObject* draggable);
    HoveringData* GetHoverData(const ZDDraggableObject* draggable);  // null when not sensed
    float GetHoverTime(const ZDDraggableObject* draggable);
    /// Whether what is drawn in front of the region lies on it, or in a socket.
    bool HasPart(const IRequireOrderAndLayerUpdate& over) const;
    /// The same, or both are parts of one thing. Then it doesn't hide the region.
    bool BelongsTo(const IRequireOrderAndLayerUpdate& over) const;
    std::vector<HoveringData>& GetSensedObjects() { return sensedObjects; }

    virtual void DragOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void HoldOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void DropOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void EnterRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void LeaveRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position);

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ISensitive>& type);
    friend TypeAccess;
};
