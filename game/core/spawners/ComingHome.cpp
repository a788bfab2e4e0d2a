#include "game/core/spawners/ComingHome.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/Sight.h"
#include "game/core/sockets/ZDSocket.h"

namespace {
Ref<ZDSocket> StartSocketOf(const ZDDraggableObject& thing) {
    Ref<ZDIdentifier> start;
    return ZDIdentifier::TrySlowFind(thing.startSocket, start) ? start->Owner().Get<ZDSocket>() : nullptr;
}

Vec2 SpotIn(const ZDSocket* socket, const ZDDraggableObject& thing) {
    const Vec2 start{thing.startXPos, thing.startYPos};
    Ref<ZDDraggableObject> holder = socket ? socket->DraggableParent() : nullptr;
    return holder ? Vec2(holder->Place().ToWorld({start - Vec2{holder->startXPos, holder->startYPos}, 0})) : start;
}

bool GoInto(ZDSocket& socket, ZDDraggableObject& thing) {
    const ZDSocketTag* found = thing.ContainsSocketTag(socket.socketTag);
    if (!found) return false;
    ZDSocketTag tag = *found;
    auto take = [&] {
        thing.SetWorldPosition(SpotIn(&socket, thing));
        thing.SetScale({1, 1});
        Transform* parent = thing.Place().Parent();
        const bool isIn = socket.TakeBack(&thing, tag) || parent != thing.Place().Parent();  // a listener has taken it
        thing.SetScale({1, 1});
        return isIn;
    };
    Ref<ZDDraggableObject> holder = socket.DraggableParent();
    return thing.Sprites()->AtFullSize([&] { return holder ? holder->Sprites()->AtFullSize(take) : take(); });
}

bool StandsOnBoard(ZDDraggableObject& thing) {
    constexpr float Gap = 0.1f;
    const GroundHit ground = thing.Physics()->SolidBelow(Gap);
    return ground.surface && ground.height > thing.Physics()->Foot() - Gap;
}

/// A picture keeps its height on the wall, and a basket its place in the depth of the floor. What was worn there may
/// come to lie behind the furniture, and falls to the front.
void LieDown(ZDDraggableObject& thing, bool hadSocket) {
    thing.dropSoundVolume = 0;
    const bool mayFall = hadSocket || StandsOnBoard(thing) || thing.Physics()->Floats();
    thing.BeginDrop();
    if (mayFall || !thing.Physics()->PlacementHit(0).isInside || Sight::IsHiddenForGood(thing)) return;
    thing.StayPut();
    thing.MakeWay();
}
}

Vec2 ComingHome::SpotOf(const ZDDraggableObject& thing) { return SpotIn(StartSocketOf(thing), thing); }

void ComingHome::PutBack(ZDDraggableObject& thing, bool toSocket) {
    if (!thing.IsAlive() || !thing.IsEnabled() || !thing.Physics()) return;
    thing.StopFalling();
    // Used up as it was let go over a doll, it would still fall through the shelves behind her, its own included.
    thing.RestoreIgnoredCollidersFromInterval();
    Ref<ZDSocket> socket = StartSocketOf(thing);
    thing.SetWorldPosition(SpotIn(socket, thing));
    thing.Physics()->PutInPlay();
    if (!toSocket || !socket || !GoInto(*socket, thing)) LieDown(thing, socket);
}
