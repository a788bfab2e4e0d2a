#include "game/characters/rules/ZDELimitSocketInteractionToOne.h"
#include <algorithm>
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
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
        return other && other != draggable && other->isMoving && IsHeldOverIt(*other, each.second.LastPosition);
    });
}

// What the socket senses would not do: a refused thing is no longer sensed, so two of them would be let in and thrown
// out by turns. Of two hands that it touches, a thing is over the nearer one.
bool ZDELimitSocketInteractionToOne::IsHeldOverIt(ZDDraggableObject& thing, Vec2 finger) const {
    if (!thing.ContainsSocketTag(socket->socketTag)) return false;
    LentList<Ref<ISensitive>> regions;
    thing.Physics()->CollectSensitives(*regions, finger, false, 0);
    RightPlace::KeepBest(*regions, thing, finger);
    return std::ranges::count(*regions, socket.Get(), &Ref<ISensitive>::Get) > 0;
}

void ZDELimitSocketInteractionToOne::Describe(TypeBuilder<ZDELimitSocketInteractionToOne>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELimitSocketInteractionToOne");
    type.Base<Component>();
}
template struct Registered<ZDELimitSocketInteractionToOne>;
