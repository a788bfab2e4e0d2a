#include "game/core/resting/Sight.h"
#include <algorithm>
#include <array>
#include <functional>
#include <ranges>
#include <span>
#include "engine/core/math/Box.h"
#include "engine/core/math/Rect.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
constexpr float Fingertip = 0.1f;

/// Who takes a finger by this area, if anybody.
Ref<IRequireOrderAndLayerUpdate> TakerBy(const Collider& area) {
    auto taker = area.IsTrigger() ? area.Owner().Above<IRequireOrderAndLayerUpdate>() : nullptr;
    return taker && taker->IsEnabled() && dynamic_cast<IInput*>(taker.Get()) ? taker : nullptr;
}

/// The pictures that the view may reach, from the front to the back, until `use` answers true.
void FindPicture(Vec2 middle, Vec2 half, auto&& use) {
    LentList<const DrawOrder::Entry*> found;
    DrawOrder::FindInView(*found, ZDCameraManager::Instance()->GameCamera().cullingMask, middle, half);
    for (const DrawOrder::Entry* entry : std::views::reverse(*found)) {
        auto* picture = entry->sheet ? nullptr : dynamic_cast<SpriteRenderer*>(entry->renderer);
        if (picture && use(*picture)) return;
    }
}

constexpr float Tip = 0.2f;  // what is drawn so near to a finger is below it
constexpr std::array<Vec2, 9> Below{
    {{0, 0}, {Tip, 0}, {-Tip, 0}, {0, Tip}, {0, -Tip}, {Tip / 2, 0}, {-Tip / 2, 0}, {0, Tip / 2}, {0, -Tip / 2}}};

/// Whose pictures a child sees below the finger, first in its middle. What fingers carry is looked past.
auto SeenBelow(Vec2 finger, std::span<IRequireOrderAndLayerUpdate* const> takers, const ZDDraggableObject* held) {
    std::array<IRequireOrderAndLayerUpdate*, Below.size()> seen{};
    std::array<bool, Below.size()> isDone{};
    FindPicture(finger, {Tip, Tip}, [&](const SpriteRenderer& picture) {
        for (size_t i = 0; i < Below.size(); ++i) {
            const Vec2 spot = finger + Below[i];
            if (isDone[i] || !picture.IsShownAt(spot) || (held && ZDUtilities::IsChildOf(picture, *held))) continue;
            for (const Transform* place = &picture.Place(); place && !seen[i]; place = place->Parent()) {
                auto taker = std::ranges::find(takers, &place->Owner(), [](auto* each) { return &each->Owner(); });
                if (taker != takers.end()) seen[i] = *taker;
            }
            isDone[i] = seen[i] || (picture.IsOpaqueAt(spot) && !ZDDraggableObject::IsInFinger(picture));
        }
        return std::ranges::all_of(isDone, std::identity{});
    });
    return seen;
}

/// As a cherry is behind the front of its basket.
bool IsHiddenIn(IRequireOrderAndLayerUpdate& carrier, IRequireOrderAndLayerUpdate& taker) {
    auto* thing = dynamic_cast<ZDDraggableObject*>(&taker);
    return thing && ZDUtilities::IsChildOf(taker, carrier) && Sight::IsHiddenForGood(*thing, Sight::Little, &carrier);
}

/// It only takes fingers, as what lies over the drum while the machine washes, or is painted on the wall.
bool IsBare(const Component& taker) {
    LentList<Ref<SpriteRenderer>> pictures;
    taker.Owner().AllBelow(*pictures);
    return std::ranges::none_of(*pictures, [](const auto& picture) { return picture->sprite; });
}

/// It takes fingers also where one sees the other behind it: as the door of a washing machine before the wash, the
/// popcorn in somebody's hand, but not beside its box, or what makes the whole room dark. But what lies behind a swing
/// is taken between its ropes.
bool IsMeantBefore(IRequireOrderAndLayerUpdate& bare, IRequireOrderAndLayerUpdate& seen, Vec2 finger) {
    const Transform* whole = RenderUtilities::WholeAround(bare);
    Ref<ZDDraggableObject> box =
        bare.Place().IsPartOf(seen.Place()) ? bare.Owner().Above<ZDDraggableObject>() : nullptr;
    return bare.SortingGroup().sortingLayer > seen.SortingGroup().sortingLayer ||
           (whole && seen.Place().IsPartOf(*whole)) || (box && box->SpriteBounds().Contains(finger));
}

/// Areas are wider than pictures, so that a finger gets a spoon also right beside it. But what somebody wears comes off
/// only where it is most of what one sees there, as in the middle of a necklace.
bool IsMeantBeside(const IRequireOrderAndLayerUpdate& taker, const Component& other, ptrdiff_t partsSeen) {
    constexpr float Share = 0.1f;
    auto* thing = dynamic_cast<const ZDDraggableObject*>(&taker);
    Ref<ZDSocket> socket = thing ? thing->HoldingSocket() : nullptr;
    Ref<ZDDraggableObject> holder = socket ? socket->DraggableParent() : nullptr;
    if (holder && RightPlace::IsDollOrPet(*holder) && !RightPlace::IsHand(*socket))
        return partsSeen > std::ssize(Below) / 2;
    auto size = [](const Component& one) {
        const Rectangle picture = ZDUtilities::CalculateBoundsFromRenderers(one.Owner());
        return picture.width * picture.height;
    };
    return size(taker) < Share * size(other);
}
}

Sight::Sight(Vec2 low, Vec2 high) {
    ZDCameraManager& cameras = *ZDCameraManager::Instance();
    const Vec2 middle = (low + high) / 2, size = high - low, tip{Fingertip, Fingertip};
    FindPicture(middle, size / 2, [&](SpriteRenderer& picture) {
        const Box box = picture.WorldBounds();
        if (!ZDUtilities::IsChildOf(picture, cameras.GameCamera()))  // nothing lies before or behind that
            covers->push_back({&picture, &picture, nullptr, nullptr, box.Min(), box.Max()});
        return false;
    });
    std::array<Ref<Collider>, 1024> hits;
    const int count = engine::Physics::OverlapBox(middle, size, cameras.interactiveLayer, hits);
    for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count)))
        if (auto taker = TakerBy(*hit)) {
            Vec2 least = hit->Bounds().Min(), most = hit->Bounds().Max();
            // The air above what lies flat hides nothing, although a finger gets it there.
            if (const Rectangle seen = ZDUtilities::CalculateBoundsFromRenderers(*taker); !seen.IsEmpty()) {
                const Vec2 low = seen.LeftBottomCorner(), high = seen.RightTopCorner();
                least = {std::max(least.x, low.x), std::max(least.y, low.y)};
                most = {std::min(most.x, high.x), std::min(most.y, high.y)};
            }
            covers->push_back({taker.Get(), nullptr, taker.Get(), hit.Get(), least - tip, most + tip});
        }
}

Sight::Sight(const Sight& all, const Component& whole) {
    std::ranges::copy_if(*all.covers, std::back_inserter(*covers), [&](const Cover& each) { return each.IsOf(whole); });
}

bool Sight::Cover::Reaches(Vec2 otherLow, Vec2 otherHigh) const {
    return low.x < otherHigh.x && high.x > otherLow.x && low.y < otherHigh.y && high.y > otherLow.y;
}

bool Sight::Cover::Hides(Vec2 spot) const {
    if (!Reaches(spot, spot)) return false;
    if (picture) return picture->IsOpaqueAt(spot);
    constexpr Vec2 Tip[] = {{0, 0}, {Fingertip, 0}, {-Fingertip, 0}, {0, Fingertip}, {0, -Fingertip}};
    return std::ranges::any_of(Tip, [&](Vec2 part) { return area->Contains(spot + part); });
}

bool Sight::Cover::IsOf(const Component& whole) const { return ZDUtilities::IsChildOf(*owner, whole); }

bool Sight::Cover::IsInFrontOf(IRequireOrderAndLayerUpdate& thing) const {
    if (IsOf(thing)) return false;
    if (picture) return DrawOrder::NumberOf(*picture) > DrawOrder::NumberOf(thing.SortingGroup());
    return RenderUtilities::IsAInFront(taker->SortingGroup(), thing.SortingGroup());
}

std::vector<ZDDraggableObject*> Sight::Things() const {
    std::vector<ZDDraggableObject*> things;
    for (const Cover& each : *covers)
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(each.taker); thing && &each.area->Owner() == &thing->Owner())
            things.push_back(thing);
    return things;
}

std::vector<Vec2> Sight::ButtonsBehind(ZDDraggableObject& thing) const {
    constexpr Vec2 Parts[] = {{-0.2f, 0}, {0.2f, 0}, {0, -0.2f}};  // nothing hides it only from above
    std::vector<Vec2> places;
    for (const Cover& each : *covers) {
        auto* button = dynamic_cast<ZDClickableObject*>(each.taker);
        if (!button || each.IsInFrontOf(thing) || IsBare(*button)) continue;
        if (ZDUtilities::IsChildOf(thing, *button)) continue;  // it lies in that: an open cupboard has its leaf, too
        const Vec2 middle = each.area->Bounds().center;
        if (std::ranges::none_of(*covers, [&](const Cover& other) {
                return other.Hides(middle) && !other.IsOf(thing) && other.IsInFrontOf(*button);
            }))
            for (Vec2 part : Parts) places.push_back(middle + part);
    }
    return places;
}

bool Sight::Reaches(Vec2 low, Vec2 high) const {
    return std::ranges::any_of(*covers, [&](const Cover& each) { return each.Reaches(low, high); });
}

bool Sight::Hides(Vec2 spot) const {
    return std::ranges::any_of(*covers, [&](const Cover& each) { return each.Hides(spot); });
}

Vec2 Sight::Spots::At(size_t i) const {
    return low +
           Vec2{step.x * (static_cast<float>(i % Across) + 0.5f), step.y * (static_cast<float>(i / Across) + 0.5f)};
}

bool Sight::Spots::HasLess(float share, const Spots& all) const {
    return static_cast<float>(which.count()) < share * static_cast<float>(all.which.count());
}

Sight::Spots Sight::SpotsOf(ZDDraggableObject& thing) {
    Spots spots;
    LentList<Ref<SpriteRenderer>> pictures;
    if (RightPlace::IsDollOrPet(thing)) pictures->push_back(thing.Sprites()->MainSprite());
    else thing.Owner().AllBelow(*pictures);
    std::erase_if(*pictures, [&](const auto& each) { return !each->IsEnabled() || thing.ShouldIgnore(*each); });
    if (pictures->empty() || !thing.Sprites()) return spots;
    thing.Sprites()->AtFullSize([&] {  // just let go, it is still larger
        Box whole = pictures->front()->WorldBounds();
        for (const auto& each : *pictures) whole = whole.Joined(each->WorldBounds());
        spots = {whole.Min(), Vec2(whole.Size()) / Spots::Across, {}};
        for (size_t i = 0; i < spots.which.size(); ++i)
            spots.which[i] =
                std::ranges::any_of(*pictures, [&](const auto& each) { return each->IsShownAt(spots.At(i)); });
    });
    return spots;
}

Sight::Spots Sight::FreeOf(Spots spots, const std::function<bool(const Cover&)>& mayHide) const {
    for (const Cover& each : *covers)
        if (each.Reaches(spots.low, spots.High()) && mayHide(each))
            for (size_t i = 0; i < spots.which.size(); ++i)
                if (spots.which[i] && each.Hides(spots.At(i))) spots.which.reset(i);
    return spots;
}

bool Sight::IsHiddenForGood(ZDDraggableObject& thing, float enough, const Component* whole) {
    // A mop is drawn in parts while it is held, and hears only after this that it was let go.
    if (SortingGroup& group = thing.SortingGroup(); !group.IsEnabled()) {
        group.SetEnabled(true);
        const bool isHidden = IsHiddenForGood(thing, enough, whole);
        group.SetEnabled(false);
        return isHidden;
    }
    const Spots spots = SpotsOf(thing);
    auto stays = [&](const Cover& each) {
        Ref<ZDDraggableObject> carried = each.owner->Owner().Above<ZDDraggableObject>();
        return (!carried || ZDUtilities::IsChildOf(thing, *carried)) && (!whole || each.IsOf(*whole)) &&
               each.IsInFrontOf(thing);
    };
    return Sight(spots.low, spots.High()).FreeOf(spots, stays).HasLess(enough, spots);
}

Sight::HiddenBy Sight::WhatHidesIn(ZDSocket& place, ZDDraggableObject& thing) {
    constexpr float Half = 0.51f;  // the other hand may show all of it
    const ZDSocketTag* tag = thing.ContainsSocketTag(place.socketTag);
    Ref<ZDDraggableObject> whole = place.DraggableParent();
    Ref<ZDSprites> sprites = thing.Sprites();
    if (!tag || !whole || !sprites) return HiddenBy::Nothing;
    const Vec2 held = sprites->LocalPosition();
    const float tilt = sprites->LocalRotation();
    sprites->SetLocalPosition({});  // while it pours it is elsewhere
    sprites->SetLocalRotation(thing.defaultRotation + tag->rotate);
    const Vec2 way = Vec2(place.Place().ToWorld({tag->offset, 0})) - thing.WorldPosition();
    const Spots spots = SpotsOf(thing).MovedBy(way);
    sprites->SetLocalPosition(held);
    sprites->SetLocalRotation(tilt);
    const Sight sight(spots.low, spots.High());
    auto isHidden = [&](bool byFriends) {
        auto mayHide = [&](const Cover& each) {  // who bathes holds a plate half below the rim of the pool
            Ref<ZDDraggableObject> cover = each.owner->Owner().Above<ZDDraggableObject>();
            Ref<ZDSocket> hand = cover ? cover->HoldingSocket() : nullptr;
            return cover && each.picture && each.IsInFrontOf(*whole) && !ZDDraggableObject::IsInFinger(*each.owner) &&
                   (!byFriends || RightPlace::IsDollOrPet(*cover) || (hand && RightPlace::IsOfDollOrPet(*hand)));
        };
        return sight.FreeOf(spots, mayHide).HasLess(Half, spots);
    };
    if (!isHidden(false)) return HiddenBy::Nothing;
    return isHidden(true) ? HiddenBy::Friends : HiddenBy::Things;
}

IRequireOrderAndLayerUpdate* Sight::SeenAt(Vec2 finger, std::span<IRequireOrderAndLayerUpdate* const> some,
                                           const ZDDraggableObject& held) {
    for (auto* one : SeenBelow(finger, some, &held))
        if (one) return one;
    return nullptr;
}

Ref<IInput> Sight::TakenAt(Vec2 finger, LayerMask layers) {
    std::array<Ref<Collider>, 128> hits;
    LentList<IRequireOrderAndLayerUpdate*> takers;
    auto add = [&](int count, const Component* part) {
        for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count)))
            if (auto taker = TakerBy(*hit); taker && (!part || ZDUtilities::IsChildOf(*part, *taker)))
                takers->push_back(taker.Get());
        return SeenBelow(finger, *takers, nullptr);
    };
    auto seen = add(engine::Physics::OverlapCircle(finger, Fingertip, layers, hits), nullptr);
    if (std::ranges::none_of(seen, std::identity{}))  // it may reach beyond its area, as the canopy of an umbrella does
        FindPicture(finger, {}, [&](const SpriteRenderer& picture) {
            if (!picture.IsOpaqueAt(finger)) return false;
            const Box all = picture.WorldBounds();
            seen = add(engine::Physics::OverlapBox(all.center, all.Size(), layers, hits), &picture);
            return true;
        });
    auto always = std::ranges::find(*takers, IRequireOrderAndLayerUpdate::TakenFirst,
                                    [](auto* taker) { return taker->SortingOrder(); });
    if (always != takers->end()) return dynamic_cast<IInput*>(*always);
    if (takers->empty()) return nullptr;
    auto isInFront = [](auto* one, auto* other) {
        return RenderUtilities::IsAInFront(one->SortingGroup(), other->SortingGroup());
    };
    auto *middle = seen[0], *front = *std::ranges::min_element(*takers, isInFront);
    if (middle && middle != front && IsHiddenIn(*middle, *front)) return dynamic_cast<IInput*>(front);
    std::erase_if(*takers, [&](auto* taker) {
        const ptrdiff_t parts = std::ranges::count(seen, taker);
        if (taker == middle || (IsBare(*taker) && (!middle || IsMeantBefore(*taker, *middle, finger)))) return false;
        return parts == 0 || (middle && !IsMeantBeside(*taker, *middle, parts));
    });
    return dynamic_cast<IInput*>(takers->empty() ? front : *std::ranges::min_element(*takers, isInFront));
}
