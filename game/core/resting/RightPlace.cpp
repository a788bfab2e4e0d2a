#include "game/core/resting/RightPlace.h"
#include <algorithm>
#include <string_view>
#include "engine/core/LentList.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"

bool RightPlace::IsHand(const ZDSocket& socket) {
    return socket.socketTag.IsEqual(DefaultSocketTags::CharLeftHand) ||
           socket.socketTag.IsEqual(DefaultSocketTags::CharRightHand);
}

bool RightPlace::IsDollOrPet(const ZDDraggableObject& thing) {  // who sits down
    static const SensitiveType seat{"Default\\CharSitArea"};
    return thing.ContainsSocketTag(seat);
}

bool RightPlace::IsLiving(const ZDDraggableObject& thing) {
    return IsDollOrPet(thing) || thing.Owner().tag == "Animals";
}

bool RightPlace::IsOfDollOrPet(const Component& part) {
    Ref<ZDDraggableObject> whole = part.Owner().Above<ZDDraggableObject>();
    return whole && IsDollOrPet(*whole);
}

bool RightPlace::IsMeantFor(const ZDDraggableObject& thing, const ISensitive& region) {
    if (auto* hovering = dynamic_cast<const ZDHovering*>(&region)) return thing.ContainsHoverTag(hovering->hoverTag);
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    return socket && thing.ContainsSocketTag(socket->socketTag);
}

bool RightPlace::IsUsedOn(const ZDDraggableObject& thing, const ISensitive& region) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    return IsMeantFor(thing, region) && (!socket || socket->maxAcceptedItems == 0 ||  // it only tells who is there
                                         thing.ContainsSocketTag(socket->socketTag)->onlyDetectHover);
}

bool RightPlace::IsOfTheLiving(const ISensitive& region) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    const std::string_view kind =
        socket ? socket->socketTag.name : dynamic_cast<const ZDHovering&>(region).hoverTag.name;
    const std::string_view category = kind.substr(0, kind.find('\\'));
    return category == "Default" || category == "DefaultHover" || category == "Pets" || category == "Animals";
}

bool RightPlace::IsBed(const ZDSocket& socket) {
    return socket.socketTag.IsEqual(DefaultSocketTags::CharSleepAreaLeft) ||
           socket.socketTag.IsEqual(DefaultSocketTags::CharSleepAreaRight);
}

/// A glass for the bottle, also when it is full.
static bool HoldsWhatItIsUsedOn(const ZDSocket& hand, const ZDDraggableObject& thing) {
    Ref<ZDDraggableObject> held = RightPlace::IsHand(hand) ? hand.FirstChild() : nullptr;
    LentList<Ref<ISensitive>> regions;
    if (held) held->Owner().AllBelow(*regions);
    return std::ranges::any_of(*regions, [&](const auto& region) { return RightPlace::IsUsedOn(thing, *region); });
}

bool RightPlace::HasRoomFor(const ISensitive& region, const ZDDraggableObject& thing) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    if (!socket) return IsMeantFor(thing, region);
    return IsMeantFor(thing, region) && !IsUsedOn(thing, region) && socket->HasRoomFor(thing) &&
           !HoldsWhatItIsUsedOn(*socket, thing);
}

bool RightPlace::IsAsleep(const ZDDraggableObject& one) {
    Ref<ZDSocket> place = one.HoldingSocket();
    return place && IsBed(*place);
}
