#include "game/characters/rules/ZDELimitSocketInteractionToOne.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ZDSocket.h"

void ZDELimitSocketInteractionToOne::Start() {
    socket = Owner().Get<ZDSocket>();
    if (socket) socket->draggableIgnoreInterogations.Add(this, &ZDELimitSocketInteractionToOne::CheckSocketForIgnore);
}

bool ZDELimitSocketInteractionToOne::CheckSocketForIgnore(ZDDraggableObject* draggable, Vec2) {
    if (!draggable || !draggable->isMoving || !draggable->ContainsSocketTag(socket->socketTag)) return false;
    return std::ranges::any_of(ZDCameraManager::Instance()->InputsWithObjects(), [&](const auto& each) {
        auto* other = dynamic_cast<ZDDraggableObject*>(each.second.Input.Get());
        if (!other || other == draggable || !other->isMoving) return false;
        // Of two toys for her, one comes into this hand and the other into the next.
        return other->IsGoingTo(*socket) ||
               (!RightPlace::IsHand(*socket) && other->ContainsSocketTag(socket->socketTag) &&
                socket->Collider()->Contains(each.second.LastPosition));
    });
}

void ZDELimitSocketInteractionToOne::Describe(TypeBuilder<ZDELimitSocketInteractionToOne>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELimitSocketInteractionToOne");
    type.Base<Component>();
}
template struct Registered<ZDELimitSocketInteractionToOne>;
