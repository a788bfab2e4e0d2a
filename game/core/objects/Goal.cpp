#include "game/core/objects/Goal.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <tuple>
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/CarriedThingsShown.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/Sight.h"
#include "game/core/resting/TakenFrom.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/utilities/Physics2DExtensions.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
using namespace RightPlace;

/// What is right there: the finger, or the tip that it points with; or only the thing that hangs in it.
enum class At { Finger, Thing, None };

/// What might get the thing, or what it might be used on.
struct Candidate {
    ISensitive* region;
    ZDSocket* socket;  // none where it is only noticed
    bool isUsed, isHers, isOthers, isHidden, liesIn;
    At at;
    int makesWay;  // 1: a thing does, 2: somebody
    float way;
    ptrdiff_t behind = 0;  // how many of another kind

    bool IsHand() const { return socket && RightPlace::IsHand(*socket); }
    bool IsLike(const Candidate& other) const {
        return socket && other.socket && (socket->socketTag == other.socket->socketTag || (IsHand() && other.IsHand()));
    }
};

/// Who comes first: the least.
auto Rank(const Candidate& it) {
    return std::tuple(!it.liesIn,                         // it is put where it belongs
                      it.isOthers,                        // who is seen under the finger, before anybody beside her
                      it.isHidden,                        // one sees it there
                      it.at,                              // the finger points there, or it is shown as it would be worn
                      it.makesWay,                        // nothing is dropped while the other hand is free
                      it.at == At::None ? 0 : it.behind,  // what is in front
                      it.way, it.region->Id());           // the nearest
}

/// How far the thing is from where it would lie.
float WayInto(const ZDSocket& socket, ZDDraggableObject& thing) {
    const ZDSocketTag* tag = thing.ContainsSocketTag(socket.socketTag);
    Vec2 way = thing.WorldPosition() - Vec2(socket.Place().ToWorld({tag ? tag->offset : Vec2{}, 0}));
    return Vec2{socket.GoToAnchorX ? way.x : 0, socket.GoToAnchorY ? way.y : 0}.Length();
}

/// Who it is, or who holds or wears it.
Ref<ZDDraggableObject> DollOrPetWith(const Component& part) {
    LentList<Ref<ZDDraggableObject>> carriers;
    part.Owner().AllAbove(*carriers);
    auto one = std::ranges::find_if(*carriers, [](const auto& carrier) { return IsDollOrPet(*carrier); });
    return one == carriers->end() ? nullptr : *one;
}

/// A shut door, a curtain or ice is there for all. What is out of view could not give anything back.
bool IsOpenTo(ZDDraggableObject& thing, Vec2 spot, ISensitive& place) {
    static const SensitiveType shut{"Miscs\\Barrier"};
    const bool isInView = ZDCameraBounds::Instance()->Rect().Contains(place.WorldPosition());
    if (!isInView || !place.IsEnabled() || place.Refuses(thing, spot)) return false;
    LentList<Ref<ISensitive>> regions;
    thing.Physics()->CollectSensitives(*regions, spot, true, 0);
    return std::ranges::none_of(*regions, [&](const auto& region) {
        auto* barrier = dynamic_cast<ZDHovering*>(region.Get());
        return barrier && barrier->hoverTag == shut && barrier->IsEnabled() &&
               RenderUtilities::IsAInFront(barrier->SortingGroup(), place.SortingGroup());
    });
}

/// Whoever is seen there keeps things off what stands behind her, unless she is in it.
bool IsBehind(ISensitive& place, ZDDraggableObject* one) {
    return one && DollOrPetWith(place).Get() != one && !ZDUtilities::IsChildOf(*one, place) &&
           RenderUtilities::IsAInFront(one->SortingGroup(), place.SortingGroup());
}

/// Something lies over it, such as the crate before a mouse hole.
bool IsCovered(ISensitive& place, const std::vector<Ref<IRequireOrderAndLayerUpdate>>& takers) {
    return std::ranges::any_of(takers, [&](const auto& each) {
        return Physics2DExtensions::IsInsideSceneObject(place.Owner(), each->Owner()) && !place.BelongsTo(*each) &&
               RenderUtilities::IsAInFront(each->SortingGroup(), place.SortingGroup());
    });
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
        for (const Ref<ISensitive>& region : regions)
            if (auto* hand = dynamic_cast<ZDSocket*>(region.Get());
                (hand && IsHand(*hand)) || IsMeantFor(thing, *region))
                add(*region);
    return some->empty() ? nullptr : dynamic_cast<ZDDraggableObject*>(Sight::SeenAt(finger, *some, thing));
}

/// All that may get the thing, or that it may be used on.
void Collect(std::vector<Candidate>& all, Vec2 finger, ZDDraggableObject& thing, bool wasUsed, ZDSocket* last) {
    constexpr float Near = 0.6f, Reach = 0.4f;  // so far a hand reaches to the side and down
    constexpr float There = 0.32f;
    ZDPhysics& physics = *thing.Physics();
    LentList<Ref<ISensitive>> under, touched, tip, parts;
    LentList<Ref<IRequireOrderAndLayerUpdate>> takers;
    physics.CollectSensitives(*under, finger, true, 0);
    physics.CollectSensitives(*touched, finger, false, 0);
    physics.CollectAtTip(*tip, finger);
    physics.IsOverIInputs(*takers, finger);
    const Ref<ZDDraggableObject> seen = WhoIsAt(finger, thing, *under);
    Ref<ZDDraggableObject> one = seen;  // or who holds that one, if the thing is for her
    while (one) {
        one->Owner().AllBelow(*parts, Inactive::Skip);
        std::erase_if(*parts, [&](const Ref<ISensitive>& part) {
            Ref<engine::Collider> area = part->Owner().Get<engine::Collider>();
            return DollOrPetWith(*part) != one || !area || area->Bounds().Size().x == 0;  // as in a shut rucksack
        });
        auto isForHer = [&](const auto& part) { return IsMeantFor(thing, *part) && !part->Refuses(thing, finger); };
        if (std::ranges::any_of(*parts, isForHer)) break;
        parts->clear();  // a baby, who wears no dress, keeps none off whoever has him on her arm
        one = one->HoldingSocket() ? DollOrPetWith(*one->HoldingSocket()) : nullptr;
    }
    const bool isAtFeet = std::ranges::count_if(*parts, [&](const Ref<ISensitive>& part) {
                              auto* hand = dynamic_cast<ZDSocket*>(part.Get());
                              return hand && IsHand(*hand) && finger.y < hand->Collider()->Bounds().Min().y;
                          }) == 2;

    auto add = [&](ISensitive& region, At by) {
        Ref<engine::Collider> area = region.Owner().Get<engine::Collider>();
        const bool isUsed = IsUsedOn(thing, region);
        auto* socket = dynamic_cast<ZDSocket*>(&region);
        if (!IsMeantFor(thing, region) || !area || !area->IsEnabled() || !(isUsed || HasRoomFor(region, thing)) ||
            (socket && !socket->IsFitting(physics)) || std::ranges::count(all, &region, &Candidate::region))
            return;
        const bool isHand = socket && IsHand(*socket);
        const Ref<ZDDraggableObject> old = socket && !isUsed && socket->IsForOne() ? socket->FirstChild() : nullptr;
        const int makesWay = !old ? 0 : IsLiving(*old) ? 2 : 1;
        const Ref<ZDDraggableObject> whose = DollOrPetWith(region);
        const bool isHers = one && whose == one;
        const bool isTouched = by != At::None;
        const bool isWorn = isTouched && !isHand && !isUsed && whose;  // also by the pet in her hand
        const bool isOfTheLiving = IsOfTheLiving(region);
        const bool isPointedAt = area->Contains(finger) ||
                                 (!isHand && makesWay == 1 && old->Physics()->DraggableCollider()->Contains(finger));
        const At at = isPointedAt || (isUsed && !isOfTheLiving && by == At::Thing) ? At::Finger
                      : !isHand && (isUsed || isOfTheLiving)                       ? by
                                                                                   : At::None;
        const bool isAt = at != At::None;
        const float way = socket && socket == last        ? 0
                          : socket && !(isHand && isHers) ? WayInto(*socket, thing)
                                                          : (region.WorldPosition() - finger).Length();
        const bool liesIn = socket && !isHand && !isUsed && !old && !socket->animateScale && socket->GoToAnchorX &&
                            socket->GoToAnchorY && WayInto(*socket, thing) < There;
        if (isHers) {
            if (!isAt && (isAtFeet || (isUsed && !isTouched))) return;
        } else {
            if (IsCovered(region, *takers)) return;
            const bool isAbove = isHand && finger.y < region.WorldPositionY() - Reach && way > Reach;
            if (isAbove || (!isAt && (old || (isHand && way > Near)))) return;
            if ((whose || !isUsed) && IsBehind(region, whose ? one : seen)) return;
        }
        if ((old && wasUsed) || !IsOpenTo(thing, finger, region)) return;
        const Sight::HiddenBy cover = isHand ? Sight::WhatHidesIn(*socket, thing) : Sight::HiddenBy::Nothing;
        const bool isHidden = cover != Sight::HiddenBy::Nothing ||
                              (isHand && isHers && !Sight::IsOpenAt(region.WorldPosition(), *one, thing));
        if (isHidden && (!isHers || cover == Sight::HiddenBy::Friends)) return;
        const bool isOthers =
            one && !isHers && (whose || !isUsed) && !(isWorn && (way < Near || ZDUtilities::IsChildOf(region, *one)));
        all.push_back({&region, socket, isUsed, isHers, isOthers, isHidden, liesIn, at, makesWay, way});
    };
    for (const auto& region : *touched) add(*region, At::Thing);
    for (const auto& region : *tip)
        if (IsUsedOn(thing, *region)) add(*region, At::Finger);
    for (const auto& part : *parts) add(*part, At::None);
    for (Candidate& each : all)
        each.behind = std::ranges::count_if(all, [&](const Candidate& other) {
            return !each.IsLike(other) && other.at != At::None &&
                   RenderUtilities::IsAInFront(other.region->SortingGroup(), each.region->SortingGroup());
        });
    std::ranges::sort(all, {}, Rank);
}

// ---- where nothing is touched

bool IsSeatOfDolls(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharSitArea); }

/// Where a doll sits, stands or lies.
bool IsPlaceOfDolls(const ZDSocket& socket) {
    return IsSeatOfDolls(socket) || socket.socketTag.IsEqual(DefaultSocketTags::CharStandArea) || IsBed(socket);
}

/// Below the laps one stands before a bench. A blanket reaches down to the end of the bed.
bool IsBefore(Vec2 spot, ZDSocket& place) {
    return spot.y < (IsBed(place) ? place.Collider()->Bounds().Min().y : place.WorldPositionY() - 0.1f);
}

/// Who is let go over a seat or bed, or over a friend who sits there, comes to the nearest free place of that
/// furniture. A grown-up is held by the face, and his lap hangs far below the cushion to which the finger points.
Ref<ZDSocket> SeatUnder(Vec2 finger, ZDDraggableObject& thing) {
    constexpr float HalfGap = 0.6f;  // between two seats
    const Vec2 feet{thing.WorldPositionX(), thing.Physics()->Foot()};
    for (Vec2 spot : {finger, thing.WorldPosition(), feet}) {
        LentList<Ref<ISensitive>> regions;
        LentList<Ref<ZDSocket>> all;
        thing.Physics()->CollectSensitives(*regions, spot, true, HalfGap);
        for (const Ref<ISensitive>& region : *regions) {
            Ref<ZDDraggableObject> sitter = region->Owner().Above<ZDDraggableObject>();
            Ref<ZDSocket> place = dynamic_cast<ZDSocket*>(region.Get());
            if (!place && sitter) place = sitter->HoldingSocket();
            if (!place || !IsPlaceOfDolls(*place)) continue;
            const bool isThere = region->Owner().Get<engine::Collider>()->Contains(spot);
            if (isThere && place.Get() == region.Get()) all->push_back(place);
            Transform* furniture = RenderUtilities::WholeAround(*place);
            if (!furniture || IsBefore(spot, *place)) continue;
            LentList<Ref<ZDSocket>> beside;
            furniture->Owner().AllBelow(*beside, Inactive::Skip);
            std::erase_if(*beside, [&](const auto& each) {  // what stands alone is part of its whole room
                return !IsPlaceOfDolls(*each) || RenderUtilities::WholeAround(*each) != furniture;
            });
            const auto left =
                std::ranges::count_if(*beside, [&](const auto& each) { return each->WorldPositionX() < spot.x; });
            if (isThere || (left > 0 && left < std::ssize(*beside)))
                all->insert(all->end(), beside->begin(), beside->end());
        }
        std::erase_if(*all, [&](const Ref<ZDSocket>& place) {
            Ref<engine::Collider> area = place->Collider();  // some beds hand their sleepers on to places without one
            return !area || !area->IsEnabled() || place->Count() > 0 || !HasRoomFor(*place, thing) ||
                   !IsOpenTo(thing, area->Bounds().center, *place);
        });
        auto nearest = std::ranges::min_element(*all, {}, [&](const auto& place) { return WayInto(*place, thing); });
        if (nearest != all->end()) return *nearest;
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
    if (below->empty()) return nullptr;
    Ref<ZDDraggableObject> one = WhoIsAt(finger, thing, *below);
    for (const Ref<ISensitive>& region : *below) {
        Ref<ZDDraggableObject> content = region->Owner().Above<ZDDraggableObject>();
        for (Ref<ZDSocket> opening :
             {Ref(dynamic_cast<ZDSocket*>(region.Get())), content ? content->HoldingSocket() : nullptr}) {
            if (!opening || IsOfTheLiving(*opening) || !HasRoomFor(*opening, thing) || IsBehind(*opening, one) ||
                (opening->IsForOne() && opening->Count() > 0) || !IsOpenTo(thing, finger, *opening))
                continue;
            // It may land before that, also on a board that it hangs before.
            const float way = std::max(foot.y + Near - opening->Collider()->Bounds().Max().y, 0.f);
            if (!engine::Physics::Ray(foot + Vec2{0, Near}, {0, -1}, way, physics.placementLayers).collider)
                return opening;
        }
    }
    return nullptr;
}
}

Goal Goal::At(Vec2 finger, ZDDraggableObject& thing, bool wasUsed) {
    const Ref<Transform> holder = TakenFrom::HolderAt(thing, finger);
    if (const Ref<ZDSocket> before = holder ? holder->Owner().Get<ZDSocket>() : nullptr)
        return {Kind::Back, before, before};

    // While the finger rests the choice stays: two fingers bring her something each, and who sits down is shorter.
    const Ref<ZDSocket> last = finger == thing.pointerHoldPosition ? thing.SocketBelow() : nullptr;
    LentList<Candidate> all;
    Collect(*all, finger, thing, wasUsed, last.Get());
    Goal goal;
    if (!all->empty() && all->front().isUsed) {
        const Candidate first = all->front();
        goal.over = first.region;
        goal.isUsed = true;
        // What is used on somebody comes into her hand. But what works there, such as a pick at a crystal, pushes
        // nothing out of it, and what has filled a dish comes down beside that.
        const bool isAtWork = first.socket || !IsOfDollOrPet(*goal.over);
        const HoveringData* work = goal.over->GetHoverData(&thing);
        const bool isDone = isAtWork && !first.isHers && work && work->wasUsed;
        std::erase_if(*all, [&](const Candidate& each) {
            return !each.IsHand() || each.isUsed || (isAtWork && each.makesWay) || (isDone && each.at == At::None);
        });
    }
    if (holder) return {Kind::Back, goal.over, nullptr, goal.isUsed};

    // A hand or mouth right there comes before what gave the thing, and any other free hand before what is just giving
    // it. But nobody drops the popcorn for a piece of it.
    const Candidate* place = all->empty() ? nullptr : &all->front();
    if (Ref<ZDClickSpawner> giver = ZDClickSpawner::GiverAt(finger, thing)) {
        const bool isGiving = giver->Refuses(&thing, finger);
        ISensitive* meant = goal.isUsed ? goal.over.Get() : place ? place->region : nullptr;
        if (!meant || ZDUtilities::IsChildOf(*giver, *meant) ||
            !((isGiving && !goal.isUsed) || meant->Owner().Get<engine::Collider>()->Contains(finger)))
            return {isGiving ? Kind::Ground : Kind::Giver};
    }
    if (place)
        goal.place = place->socket->Collider()->IsLocked() ? nullptr : place->socket;  // a closed hand gets nothing
    else if (!goal.isUsed && last && IsSeatOfDolls(*last) && HasRoomFor(*last, thing)) goal.place = last;
    else goal.place = IsDollOrPet(thing) ? SeatUnder(finger, thing) : OpeningUnder(finger, thing);
    if (goal.place) goal.kind = Kind::Place;
    else if (TakenFrom::HangsNear(thing)) goal.kind = Kind::Back;
    if (!goal.isUsed) goal.over = goal.place;
    return goal;
}
