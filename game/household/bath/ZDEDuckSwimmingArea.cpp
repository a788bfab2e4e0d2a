#include "game/household/bath/ZDEDuckSwimmingArea.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/bath/ZDEGrandparentsSinkController.h"
#include "game/kit/Objects.h"

void ZDEDuckSwimmingArea::Start() {
    Fill(sock);
    bool hasSwimmer = Owner().Below<ZDDraggableObject>();
    for (const RComponent& entry : bathtub)
        for (const auto& sink : entry.GetTargets<ZDEGrandparentsSinkController>()) {
            sink->onFull.Add(this, &ZDEDuckSwimmingArea::HandleFull);
            sink->onEmptyingTub.Add(this, &ZDEDuckSwimmingArea::HandleEmptyingTub);
            hasWater |= sink->IsFull() || (hasSwimmer && sink->itsWater());
        }
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEDuckSwimmingArea::BeforeSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDEDuckSwimmingArea::FollowWater);
    FollowWater();
}

// Saved inactive, it would not start after a load, and so would never hear of a full tub again.
void ZDEDuckSwimmingArea::BeforeSave() { SetActive(true); }
void ZDEDuckSwimmingArea::FollowWater() { SetActive(hasWater); }

void ZDEDuckSwimmingArea::HandleFull(Object* sender) {
    hasWater = true;
    FollowWater();
    auto* sink = dynamic_cast<Component*>(sender);
    if (!sink || !sock) return;
    Kit::EachBelow<ZDDraggableObject>(&sink->Owner(), Inactive::Skip, [&](ZDDraggableObject& thing) {
        if (ZDPlacementCollider::Under(thing)) sock->Receive(&thing);  // it lay in the dry tub
    });
}

void ZDEDuckSwimmingArea::HandleEmptyingTub(Object*) {
    if (sock) sock->DiscardAll();
    hasWater = false;
    FollowWater();
}

void ZDEDuckSwimmingArea::Describe(TypeBuilder<ZDEDuckSwimmingArea>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDuckSwimmingArea");
    type.Base<ZDBehaviour>();
    type.Field("bathtub", &ZDEDuckSwimmingArea::bathtub);
}
template struct Registered<ZDEDuckSwimmingArea>;
