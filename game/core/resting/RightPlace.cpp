#include "game/core/resting/RightPlace.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>
#include <span>
#include <string_view>
#include <tuple>
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/CarriedThingsShown.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/Ground.h"
#include "game/core/resting/Sight.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

bool RightPlace::IsHand(const ZDSocket& socket) {
    return socket.socketTag.IsEqual(DefaultSocketTags::CharLeftHand) ||
           socket.socketTag.IsEqual(DefaultSocketTags::CharRightHand);
}

bool RightPlace::IsBed(const ZDSocket& socket) {
    return socket.socketTag.IsEqual(DefaultSocketTags::CharSleepAreaLeft) ||
           socket.socketTag.IsEqual(DefaultSocketTags::CharSleepAreaRight);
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
    return IsMeantFor(thing, region) && (!socket || thing.ContainsSocketTag(socket->socketTag)->onlyDetectHover);
}

namespace {
using RightPlace::IsBed;
using RightPlace::IsDollOrPet;
using RightPlace::IsHand;
using RightPlace::IsMeantFor;
using RightPlace::IsUsedOn;

bool IsOfTheLiving(const ISensitive& region) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    const std::string_view kind =
        socket ? socket->socketTag.name : dynamic_cast<const ZDHovering&>(region).hoverTag.name;
    const std::string_view category = kind.substr(0, kind.find('\\'));
    return category == "Default" || category == "DefaultHover" || category == "Pets" || category == "Animals";
}

template <class Test> bool HasRegion(const ZDDraggableObject& thing, Test test) {
    LentList<Ref<ISensitive>> regions;
    thing.Owner().AllBelow(*regions);
    return std::ranges::any_of(*regions, [&](const auto& region) { return test(*region); });
}

/// A glass for the bottle, also when it is full.
bool HoldsWhatItIsUsedOn(const ZDSocket& hand, const ZDDraggableObject& thing) {
    Ref<ZDDraggableObject> held = IsHand(hand) ? hand.FirstChild() : nullptr;
    return held && HasRegion(*held, [&](const ISensitive& region) { return IsUsedOn(thing, region); });
}

bool Takes(const ISensitive& region, const ZDDraggableObject& thing) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    return IsMeantFor(thing, region) &&
           (!socket || (socket->HasRoomFor(thing) && !HoldsWhatItIsUsedOn(*socket, thing)));
}

/// At the end of a bed where the face will lie.
bool IsOnPillow(Vec2 finger, const ZDSocket& socket) {
    constexpr float HalfWidth = 0.9f;
    return IsBed(socket) && std::abs(finger.x - socket.WorldPositionX()) < HalfWidth;
}

/// How far the thing is from where it would lie.
float WayInto(const ZDSocket& socket, ZDDraggableObject& thing) {
    const ZDSocketTag* tag = thing.ContainsSocketTag(socket.socketTag);
    Vec2 way = thing.WorldPosition() - Vec2(socket.Place().ToWorld({tag ? tag->offset : Vec2{}, 0}));
    return Vec2{socket.GoToAnchorX ? way.x : 0, socket.GoToAnchorY ? way.y : 0}.Length();
}

/// It is put where it belongs. Nothing lies in a bin, and friends hold their hands close together. A child holds a
/// flute by its end, and misses the hook a little; but a baby beside the seat is rather for the friend who stands
/// before it.
bool LiesIn(const ZDSocket& socket, ZDDraggableObject& thing) {
    const float asGoodAsThere = IsDollOrPet(thing) ? 0.2f : 0.32f;
    return IsMeantFor(thing, socket) && !socket.animateScale && socket.GoToAnchorX && socket.GoToAnchorY &&
           WayInto(socket, thing) < asGoodAsThere && !IsHand(socket);
}

/// A mug beside a plate has no use for toast. But a shut door is there for all.
bool IsOfADish(const ISensitive& region, const ZDDraggableObject& thing) {
    return !IsMeantFor(thing, region) && !IsOfTheLiving(region) && region.Owner().Above<ZDDraggableObject>();
}

/// It keeps nothing off what lies behind. The tips of some things sense mouths without a tag, a shut door or a curtain
/// is there for all, and what has no room at all only tells who is there.
bool MakesWay(const ISensitive& region, const ZDDraggableObject& thing) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    if (Takes(region, thing) || (socket && socket->maxAcceptedItems == 0)) return false;
    return IsOfTheLiving(region) ? socket || IsDollOrPet(thing) : socket && IsDollOrPet(thing);
}

/// Whether the thing goes rather into the other one, whichever is in front.
bool IsBetter(const ISensitive& other, const ISensitive& region, ZDDraggableObject& thing) {
    if (&other == &region || !Takes(other, thing)) return false;
    if (!IsMeantFor(thing, region) && (IsOfTheLiving(region) || ZDUtilities::IsChildOf(region, other))) return true;
    auto *socket = dynamic_cast<const ZDSocket*>(&region), *better = dynamic_cast<const ZDSocket*>(&other);
    if (!socket || !better || !socket->sensitiveTargets.empty() || !better->sensitiveTargets.empty()) return false;
    const bool isFull = !Takes(region, thing);
    if (isFull && IsMeantFor(thing, region)) return true;
    const bool areAlike = socket->socketTag == better->socketTag || (IsHand(*socket) && IsHand(*better));
    const bool areOfOne = socket->Place().Parent() == better->Place().Parent();                   // such as a bag
    if ((areAlike || areOfOne) && socket->IsFull() != better->IsFull()) return socket->IsFull();  // before any exchange
    return (areAlike || LiesIn(*better, thing)) && (isFull || WayInto(*better, thing) < WayInto(*socket, thing));
}

/// Who it is, or who holds or wears it.
Ref<ZDDraggableObject> DollOrPetWith(const Component& part) {
    LentList<Ref<ZDDraggableObject>> carriers;
    part.Owner().AllAbove(*carriers);
    auto one = std::ranges::find_if(*carriers, [](const auto& carrier) { return IsDollOrPet(*carrier); });
    return one == carriers->end() ? nullptr : *one;
}

/// The finger points at the place, or at what lies in it.
bool IsAt(Vec2 finger, const ISensitive& region) {
    auto contains = [&](const Ref<engine::Collider>& area) { return area && area->Contains(finger); };
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    return contains(region.Owner().Get<engine::Collider>()) ||
           (socket && std::ranges::any_of(socket->DraggablesList(), [&](const Ref<ZDDraggableObject>& held) {
                return held && contains(held->Physics()->DraggableCollider());
            }));
}

/// What is out of view could not give anything back, nor could who is seen behind ice, a shut door or a curtain.
bool IsOpenTo(ZDDraggableObject& thing, Vec2 finger, ISensitive& place, const std::vector<Ref<ISensitive>>& regions) {
    if (!ZDCameraBounds::Instance()->Rect().Contains(place.WorldPosition())) return false;
    static const SensitiveType shut{"Miscs\\Barrier"};
    LentList<Ref<ISensitive>> before;
    before->push_back(&place);
    for (const Ref<ISensitive>& region : regions)
        if (auto* hovering = dynamic_cast<ZDHovering*>(region.Get()); hovering && hovering->hoverTag == shut)
            before->push_back(region);
    return ISensitive::GetSensitive(&thing, finger, *before).Get() == &place;
}

bool IsSeatOfDolls(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharSitArea); }

/// Where a doll sits, stands or lies.
bool IsPlaceOfDolls(const ZDSocket& socket) {
    return IsSeatOfDolls(socket) || socket.socketTag.IsEqual(DefaultSocketTags::CharStandArea) || IsBed(socket);
}

/// Below the laps one stands before a bench. A blanket reaches down to the end of the bed.
bool IsBefore(Vec2 spot, ZDSocket& place) {
    return spot.y < (IsBed(place) ? place.Collider()->Bounds().Min().y : place.WorldPositionY() - 0.1f);
}

bool IsBetween(Vec2 spot, const std::vector<Ref<ZDSocket>>& places) {
    auto isLeft = [&](const Ref<ZDSocket>& place) { return place->WorldPositionX() < spot.x; };
    return std::ranges::any_of(places, isLeft) && !std::ranges::all_of(places, isLeft);
}

/// The nearest free one of the bench, tub or bed that has somebody at this spot, or a gap between two: but none behind
/// a curtain.
Ref<ISensitive> PlaceBeside(Vec2 spot, ZDDraggableObject& thing) {
    constexpr float HalfGap = 0.6f;
    LentList<Ref<ISensitive>> near, all;
    thing.Physics()->CollectSensitives(*near, spot, true, HalfGap);
    for (const Ref<ISensitive>& region : *near) {
        Ref<ZDDraggableObject> sitter = region->Owner().Above<ZDDraggableObject>();
        Ref<ZDSocket> place = sitter ? sitter->HoldingSocket() : Ref<ZDSocket>(dynamic_cast<ZDSocket*>(region.Get()));
        Transform* furniture = place && IsPlaceOfDolls(*place) ? RenderUtilities::WholeAround(*place) : nullptr;
        if (!furniture || IsBefore(spot, *place)) continue;
        LentList<Ref<ZDSocket>> places;
        furniture->Owner().AllBelow(*places, Inactive::Skip);
        std::erase_if(*places, [&](const auto& each) {  // some beds hand their sleepers on to places without an area
            Ref<engine::Collider> area = each->Collider();
            return !area || !area->IsEnabled() || !IsPlaceOfDolls(*each) ||
                   RenderUtilities::WholeAround(*each) != furniture;
        });
        if (region->Owner().Get<engine::Collider>()->Contains(spot) || IsBetween(spot, *places))
            all->insert(all->end(), places->begin(), places->end());
    }
    std::erase_if(*all, [&](const Ref<ISensitive>& place) {
        const Vec2 middle = place->Owner().Get<engine::Collider>()->Bounds().center;
        LentList<Ref<ISensitive>> before;
        thing.Physics()->CollectSensitives(*before, middle, true, 0);
        return !IsOpenTo(thing, middle, *place, *before);
    });
    return ISensitive::GetSensitive(&thing, spot, *all);
}

/// A grown-up is held by the face, and his lap hangs far below the cushion to which the finger points. Who is let go on
/// a friend who sits or lies there, or between two places, comes to the nearest free one.
Ref<ZDSocket> SeatUnder(Vec2 finger, ZDDraggableObject& thing) {
    const Vec2 feet{thing.WorldPositionX(), thing.Physics()->Foot()};
    Ref<ZDSocket> last = thing.SocketBelow();
    // Who sits down over it is shorter, and may hang lower below the ceiling.
    const bool isStill = last && finger == thing.pointerHoldPosition && IsSeatOfDolls(*last) && Takes(*last, thing);
    for (Vec2 spot : {finger, thing.WorldPosition(), feet}) {
        if (isStill && spot != finger) return last;
        Ref<ISensitive> front = thing.Physics()->GetSensitiveUnderMe(&thing, spot, true, 0);
        if (auto* socket = dynamic_cast<ZDSocket*>(front.Get())) return IsSeatOfDolls(*socket) ? socket : nullptr;
        if (Ref<ISensitive> beside = PlaceBeside(spot, thing)) return dynamic_cast<ZDSocket*>(beside.Get());
        if (front) return nullptr;
    }
    return nullptr;
}

/// Who is seen there, of those whom a finger touches, or else who reach there with a hand or a hat.
ZDDraggableObject* WhoIsAt(Vec2 finger, const ZDDraggableObject& thing, const std::vector<Ref<ISensitive>>& regions) {
    CarriedThingsShown others(&thing, IsDollOrPet);
    constexpr float Tip = 0.1f;
    std::array<Ref<engine::Collider>, 128> hits;
    const int count = engine::Physics::OverlapCircle(finger, Tip, ZDCameraManager::Instance()->interactiveLayer, hits);
    LentList<IRequireOrderAndLayerUpdate*> some;
    auto add = [&](const Component& part) {
        Ref<ZDDraggableObject> one = DollOrPetWith(part);
        if (one && !ZDUtilities::IsChildOf(*one, thing)) some->push_back(one.Get());
    };
    for (const Ref<engine::Collider>& hit : std::span(hits).first(static_cast<size_t>(count)))
        if (!hit->Owner().Get<ISensitive>()) add(*hit);
    if (some->empty())
        for (const Ref<ISensitive>& region : regions) {  // a hand beside the dish on the table before her
            auto* socket = dynamic_cast<const ZDSocket*>(region.Get());
            if ((socket && IsHand(*socket)) || (IsOfTheLiving(*region) && Takes(*region, thing))) add(*region);
        }
    return some->empty() ? nullptr : dynamic_cast<ZDDraggableObject*>(Sight::SeenAt(finger, *some, thing));
}

/// A baby on her arm, who wears no dress, keeps none off her, nor does the shut rucksack that he holds.
bool HasUseFor(const ZDDraggableObject& one, ZDDraggableObject& thing, Vec2 finger) {
    LentList<Ref<ISensitive>> parts;
    one.Owner().AllBelow(*parts);
    return std::ranges::any_of(*parts, [&](const Ref<ISensitive>& part) {
        Ref<engine::Collider> area = part->Owner().Get<engine::Collider>();
        return IsMeantFor(thing, *part) && area && area->Bounds().Size().x > 0 && DollOrPetWith(*part).Get() == &one &&
               !part->Refuses(thing, finger);
    });
}

bool Keeps(const ZDSocket& place, const ZDDraggableObject& thing) {
    return Takes(place, thing) && !IsUsedOn(thing, place);
}

/// The region, or else the container in which it lies: a plate has no place for a spoon, but the bag with the plate
/// has.
Ref<ZDSocket> ContainerAt(Ref<ISensitive> region, const ZDDraggableObject& thing) {
    while (region && !IsOfTheLiving(*region)) {
        if (auto* socket = dynamic_cast<ZDSocket*>(region.Get()); socket && Keeps(*socket, thing)) return socket;
        Ref<ZDDraggableObject> content = region->Owner().Above<ZDDraggableObject>();
        region = content ? content->HoldingSocket() : nullptr;
    }
    return nullptr;
}

/// An open container right below, into which it would fall.
Ref<ZDSocket> OpeningUnder(Vec2 finger, ZDDraggableObject& thing) {
    constexpr float Near = 0.5f;
    ZDPhysics& physics = *thing.Physics();
    const Box picture = physics.DraggableCollider()->Bounds();
    const Vec2 foot{picture.center.x, picture.Min().y};
    LentList<Ref<ISensitive>> below;
    physics.CollectSensitives(*below, finger, false, 0);  // a shut door may be before it
    physics.CollectSensitives(*below, foot - Vec2{0, Near / 2}, true, Near / 2);
    Ref<ZDSocket> opening = ContainerAt(ISensitive::GetSensitive(&thing, finger, *below), thing);
    if (!opening) return nullptr;
    const Vec2 start{foot.x, std::max(foot.y, finger.y)};  // held low, it hangs before the board on which it will stand
    const float way = std::max(start.y - opening->Collider()->Bounds().Max().y, 0.f);  // it may land before that
    return engine::Physics::Ray(start, {0, -1}, way, physics.placementLayers).collider ? nullptr : opening;
}

/// That one's place for the thing: where the finger points, or else, but not at the feet, the nearest free hand that
/// one sees, or where it would be worn. Nobody drops a cake for a cupcake while one sees that the other hand is free,
/// nor anything for what was only used there. A closed hand gets nothing.
Ref<ZDSocket> PlaceOn(ZDDraggableObject& one, Vec2 finger, ZDDraggableObject& thing,
                      const std::vector<Ref<ISensitive>>& regions, bool wasUsed) {
    LentList<Ref<ZDSocket>> places;
    one.Owner().AllBelow(*places);
    std::erase_if(*places, [&](const auto& place) { return place->DraggableParent() != &one || !place->Collider(); });
    auto hands = *places | std::views::filter([](const auto& place) { return IsHand(*place); });
    const bool isUsed = wasUsed || std::ranges::any_of(hands, [&](const auto& hand) {
                            return IsAt(finger, *hand) && HoldsWhatItIsUsedOn(*hand, thing);
                        });
    const bool isAtFeet = hands.begin() != hands.end() && std::ranges::all_of(hands, [&](const auto& hand) {
                              return finger.y < hand->Collider()->Bounds().Min().y;
                          });
    struct Choice {
        Ref<ZDSocket> place;
        int hidden;
    };
    LentList<Choice> choices;
    for (const Ref<ZDSocket>& place : *places) {
        if (!Keeps(*place, thing) || !place->Collider()->IsEnabled() || (isAtFeet && !IsAt(finger, *place)) ||
            !IsOpenTo(thing, finger, *place, regions))
            continue;
        const Sight::HiddenBy cover = IsHand(*place) ? Sight::WhatHidesIn(*place, thing) : Sight::HiddenBy::Nothing;
        if (cover == Sight::HiddenBy::Friends) continue;
        const bool isOpen = !IsHand(*place) || Sight::IsOpenAt(place->WorldPosition(), one, thing);
        choices->push_back({place, !isOpen + (cover != Sight::HiddenBy::Nothing)});
    }
    auto best = std::ranges::min_element(*choices, {}, [&](const Choice& choice) {
        const auto& [place, hidden] = choice;
        // A lance reaches across the whole rider.
        const bool isAtOther = IsHand(*place) && place->Count() > 0 && !place->Collider()->Contains(finger);
        const bool isBeside = isUsed || hidden > 0 || isAtOther || !IsAt(finger, *place);
        return std::tuple(isBeside, hidden, isBeside && place->Count() > 0, isBeside && !IsHand(*place),
                          (place->WorldPosition() - finger).Length());
    });
    if (best == choices->end() || best->place->Collider()->IsLocked()) return nullptr;
    // A hand behind the milk takes only what is let go right on her.
    if (best->hidden > 0 && !Sight::IsRightBelow(finger, one, thing)) return nullptr;
    return isUsed && best->place->Count() > 0 ? nullptr : best->place;
}
}

bool RightPlace::HasRoomFor(const ISensitive& region, const ZDDraggableObject& thing) {
    auto* socket = dynamic_cast<const ZDSocket*>(&region);
    return socket ? Keeps(*socket, thing) : Takes(region, thing);
}

bool RightPlace::IsBesideHand(Vec2 finger, const ISensitive& region, ZDDraggableObject& thing) {
    constexpr float Near = 0.6f, Reach = 0.4f;  // it doesn't reach down to the ground
    auto* hand = dynamic_cast<const ZDSocket*>(&region);
    if (!hand || !IsHand(*hand)) return false;
    const float way = WayInto(*hand, thing);
    if (way > Reach && finger.y < hand->WorldPositionY() - Reach) return true;
    return !IsAt(finger, region) && (hand->Count() > 0 || way > Near);
}

void RightPlace::KeepSeen(std::vector<Ref<ISensitive>>& regions, ZDDraggableObject& thing, Vec2 finger) {
    if (std::ranges::none_of(regions, [](const auto& region) { return DollOrPetWith(*region); })) return;
    ZDDraggableObject* one = WhoIsAt(finger, thing, regions);
    if (one && !HasUseFor(*one, thing, finger)) one = nullptr;
    std::erase_if(regions, [&](const auto& region) {
        auto* hand = dynamic_cast<ZDSocket*>(region.Get());
        Ref<ZDDraggableObject> other = one ? DollOrPetWith(*region) : nullptr;
        return (other && RenderUtilities::IsAInFront(one->SortingGroup(), other->SortingGroup())) ||
               (hand && IsHand(*hand) && Sight::WhatHidesIn(*hand, thing) != Sight::HiddenBy::Nothing);
    });
}

void RightPlace::KeepBest(std::vector<Ref<ISensitive>>& regions, ZDDraggableObject& thing, Vec2 finger) {
    std::erase_if(regions, [&](const auto& region) {
        auto* full = dynamic_cast<ZDSocket*>(region.Get());  // it gives back what it holds only where the child points
        const bool isBeside = full && full->maxAcceptedItems == 1 && full->IsFull() && Keeps(*full, thing) &&
                              !IsAt(finger, *full) && !LiesIn(*full, thing);
        return isBeside || MakesWay(*region, thing);
    });
    if (regions.size() < 2) return;
    if (std::ranges::any_of(regions,
                            [&](const auto& region) { return Takes(*region, thing) && IsAt(finger, *region); }))
        std::erase_if(regions, [&](const auto& region) {
            auto* socket = dynamic_cast<ZDSocket*>(region.Get());
            return IsOfADish(*region, thing) || (socket && !IsAt(finger, *region) && !LiesIn(*socket, thing));
        });
    LentList<Ref<ISensitive>> all;
    all->assign(regions.begin(), regions.end());
    std::erase_if(regions, [&](const Ref<ISensitive>& region) {
        return std::ranges::any_of(*all, [&](const auto& other) { return IsBetter(*other, *region, thing); });
    });
}

Ref<ZDSocket> RightPlace::TakerAt(Vec2 finger, ZDDraggableObject& thing, ZDSocket* over, bool isUsed) {
    CarriedThingsShown others(&thing, IsDollOrPet);  // but no toy that another finger brings to the same one
    LentList<Ref<ISensitive>> regions;
    thing.Physics()->CollectSensitives(*regions, finger, true, 0);
    const bool isThere = over && LiesIn(*over, thing);
    ZDDraggableObject* one = WhoIsAt(finger, thing, *regions);
    if (one && (!isThere || ZDUtilities::IsChildOf(*one, *over))) {  // who sits there has the baby on her arm
        const bool isHers = over && !IsHand(*over) && ZDUtilities::IsChildOf(*over, *one);
        if (isHers && IsOfTheLiving(*over)) return over;  // it is shown there as it would be worn
        Ref<ZDSocket> place = PlaceOn(*one, finger, thing, *regions, isUsed);
        if (place && IsAt(finger, *place)) return place;
        // A dish in her hand, or on the table before her, comes before the hand to which no finger points.
        if (isHers || (over && !IsHand(*over) && IsAt(finger, *over) &&
                       RenderUtilities::IsAInFront(over->SortingGroup(), one->SortingGroup())))
            return over;
        if (place) return place;
    }
    if (isThere) return over;
    if (!IsDollOrPet(thing)) return over ? nullptr : OpeningUnder(finger, thing);
    for (const Ref<ISensitive>& region : *regions)
        if (auto* bed = dynamic_cast<ZDSocket*>(region.Get());
            bed && IsOnPillow(finger, *bed) && Takes(*bed, thing) && IsOpenTo(thing, finger, *bed, *regions))
            return bed;
    return !over || IsSeatOfDolls(*over) ? SeatUnder(finger, thing) : nullptr;
}

bool RightPlace::IsAsleep(const ZDDraggableObject& one) {
    Ref<ZDSocket> place = one.HoldingSocket();
    return place && IsBed(*place);
}
