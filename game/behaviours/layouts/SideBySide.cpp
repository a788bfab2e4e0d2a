#include "game/behaviours/layouts/SideBySide.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sockets/ZDSocket.h"

void SideBySide::Start() {
    if (Fill(socket)) socket->OnReceivedObject.Add(this, &SideBySide::MakeRoom);
}

void SideBySide::MakeRoom(Object*, ZDDraggableObject* thing) {
    if (socket->isRestoring || !socket->Holds(thing)) return;
    const Box place = socket->Collider()->Bounds(), own = thing->Physics()->DraggableCollider()->Bounds();
    const float inward = own.center.x < place.center.x ? 1 : -1;
    for (float apart : {1.f, 0.75f, 0.5f, 0.35f}) {  // of what keeps two from touching
        auto isFree = [&](float way) {
            if (way != 0 && (own.Min().x + way < place.Min().x || own.Max().x + way > place.Max().x)) return false;
            return std::ranges::none_of(socket->DraggablesList(), [&](const Ref<ZDDraggableObject>& other) {
                if (!other || other.Get() == thing) return false;
                const Box its = other->Physics()->DraggableCollider()->Bounds();
                return std::abs(own.center.x + way - its.center.x) < apart * (own.extents.x + its.extents.x);
            });
        };
        if (const float way = RollingAside::NearestWay(place.Size().x, inward, isFree); way != 0 || isFree(0))
            return thing->SetWorldPositionX(thing->WorldPositionX() + way);
    }
}

void SideBySide::Describe(TypeBuilder<SideBySide>& type) {
    type.Name("Game", "SideBySide");
    type.Base<ZDBehaviour>();
}
template struct Registered<SideBySide>;
