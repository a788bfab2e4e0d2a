#include "game/core/sockets/SteppingAside.h"
#include <algorithm>
#include <array>
#include <span>
#include <string_view>
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
constexpr float AsGoodAsThere = 0.2f;

bool IsOfTheLiving(const SensitiveType& kind) {
    std::string_view category = std::string_view(kind.name).substr(0, kind.name.find('\\'));
    return category == "Default" || category == "DefaultHover" || category == "Pets" || category == "Animals";
}

bool IsAlive(const ZDDraggableObject& thing) {  // who sits down
    static const SensitiveType seat{"Default\\CharSitArea"};
    return thing.ContainsSocketTag(seat);
}

bool IsFull(const ZDSocket& socket) {
    return socket.maxAcceptedItems >= 0 && socket.Count() >= socket.maxAcceptedItems;
}

bool IsHand(const ZDSocket& socket) {
    return socket.socketTag.name == "Default\\CharLeftHand" || socket.socketTag.name == "Default\\CharRightHand";
}

bool AreAlike(const ZDSocket& a, const ZDSocket& b) { return a.socketTag == b.socketTag || (IsHand(a) && IsHand(b)); }

/// Where its middle hangs, however far a rattle has swung aside.
Vec2 RestingMiddle(ZDDraggableObject& thing) {
    Vec2 middle = thing.Physics()->DraggableCollider()->Bounds().center;
    const Vec3 way = thing.Place().ToLocal({middle, 0}), scale = thing.Place().WorldScale();
    return thing.WorldPosition() + Vec2{way.x * scale.x, way.y * scale.y};
}

/// How far the thing is from where it would lie. To a hand one brings its middle or its handle, whichever is nearer.
float WayInto(const ZDSocket& socket, ZDDraggableObject& thing) {
    const ZDSocketTag* tag = thing.ContainsSocketTag(socket.socketTag);
    Vec2 way = thing.WorldPosition() - Vec2(socket.Place().ToWorld({tag ? tag->offset : Vec2{}, 0}));
    if (!IsHand(socket)) return Vec2{socket.GoToAnchorX ? way.x : 0, socket.GoToAnchorY ? way.y : 0}.Length();
    return std::min(way.Length(), (RestingMiddle(thing) - socket.WorldPosition()).Length());
}

/// The mouths of dolls that sit close together lie over the hands beside them, and keep off what is no food.
bool IsBehindHoldersMouth(ZDSocket& other, const ZDSocket& socket, std::span<const Ref<engine::Collider>> below) {
    Ref<ZDDraggableObject> holder = socket.DraggableParent();
    return holder && other.DraggableParent() != holder &&
           std::ranges::any_of(below, [&](const Ref<engine::Collider>& hit) {
               Ref<ZDHovering> region = hit->Owner().Get<ZDHovering>();
               return region && region->IsEnabled() && region->Owner().Above<ZDDraggableObject>() == holder &&
                      RenderUtilities::IsAInFront(region->SortingGroup(), other.SortingGroup());
           });
}

/// While a socket looks for a better one, that one need not ask back.
struct Asking {
    static inline bool isGoingOn = false;
    Asking() { isGoingOn = true; }
    ~Asking() { isGoingOn = false; }
};

/// It is let go where it was lifted, or put where it belongs to a hair's breadth.
bool LiesIn(const ZDSocket& socket, ZDDraggableObject& thing) {
    const ZDSocketTag* tag = thing.ContainsSocketTag(socket.socketTag);
    return tag && !tag->onlyDetectHover && socket.GoToAnchorX && socket.GoToAnchorY &&
           WayInto(socket, thing) < AsGoodAsThere;
}

/// A dish stands in a cupboard, and keeps nothing off it but what belongs into the dish.
bool StandsIn(const ZDSocket& dish, const ZDSocket& cupboard, const ZDDraggableObject& thing) {
    const ZDSocketTag* tag = thing.ContainsSocketTag(cupboard.socketTag);
    return tag && !tag->onlyDetectHover && ZDUtilities::IsChildOf(dish, cupboard);
}

bool IsBetterInAnother(const ZDSocket& socket, ZDDraggableObject& thing, Vec2 finger) {
    if (Asking::isGoingOn || !socket.sensitiveTargets.empty()) return false;
    Asking guard;
    bool fits = thing.ContainsSocketTag(socket.socketTag);
    float way = fits && !IsFull(socket) ? WayInto(socket, thing) : INFINITY;
    std::array<Ref<engine::Collider>, 128> below;
    int count = thing.Physics()->Cast(below, finger);
    for (int i = 0; i < count; ++i) {
        if (ZDUtilities::IsChildOf(*below[i], thing)) continue;  // what the thing itself can hold
        Ref<ZDSocket> other = below[i]->Owner().Get<ZDSocket>();
        if (other && other.Get() != &socket && other->IsEnabled() && !IsFull(*other) &&
            ((fits ? AreAlike(socket, *other) : StandsIn(socket, *other, thing)) || LiesIn(*other, thing)) &&
            other->sensitiveTargets.empty() && WayInto(*other, thing) < way &&
            !thing.socketIgnoreInterogations.Invoke(other) &&
            !other->draggableIgnoreInterogations.Invoke(&thing, finger) &&
            !IsBehindHoldersMouth(*other, socket, std::span(below).first(static_cast<size_t>(count))))
            return true;
    }
    return false;
}
}

bool SteppingAside::IsDue(const ISensitive& region, ZDDraggableObject& thing, Vec2 finger) {
    // Hover regions stay for things, whose tips sense them without a tag, and as shut doors and curtains for all.
    if (auto* hovering = dynamic_cast<const ZDHovering*>(&region))
        return IsOfTheLiving(hovering->hoverTag) && IsAlive(thing) && !thing.ContainsHoverTag(hovering->hoverTag);
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    if (!socket || socket->maxAcceptedItems == 0) return false;  // without room it only tells who is there
    bool fits = thing.ContainsSocketTag(socket->socketTag);
    if ((!fits || IsFull(*socket)) && (IsOfTheLiving(socket->socketTag) || IsAlive(thing))) return true;
    return IsBetterInAnother(*socket, thing, finger);
}
