#include "game/core/resting/Sight.h"
#include <algorithm>
#include <array>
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
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
constexpr int Spots = 5;          // so many across and so many up are looked at
constexpr float ClearRim = 0.1f;  // of a picture, at each side
constexpr float Fingertip = 0.1f;

/// Who takes a finger by this area, if anybody.
Ref<IRequireOrderAndLayerUpdate> TakerBy(const Collider& area) {
    auto taker = area.IsTrigger() ? area.Owner().Above<IRequireOrderAndLayerUpdate>() : nullptr;
    return taker && taker->IsEnabled() && dynamic_cast<IInput*>(taker.Get()) ? taker : nullptr;
}

/// The pictures of the room that the view may reach, from the front to the back, until `use` answers true.
void FindPicture(const DrawOrder::Sight& view, auto&& use) {
    const Camera& camera = ZDCameraManager::Instance()->GameCamera();
    for (const DrawOrder::Entry& entry : std::views::reverse(DrawOrder::Room())) {
        if (!view.MayReach(entry.standing) || entry.sheet || !camera.cullingMask.Has(entry.standing.layer)) continue;
        auto* picture = dynamic_cast<SpriteRenderer*>(entry.renderer);
        if (picture && !ZDUtilities::IsChildOf(*picture, camera) && use(*picture)) return;
    }
}

using Takers = std::span<IRequireOrderAndLayerUpdate* const>;

/// The one whose picture a child sees there. What fingers carry is looked past.
IRequireOrderAndLayerUpdate* SeenAt(Vec2 finger, Takers takers) {
    IRequireOrderAndLayerUpdate* seen = nullptr;
    FindPicture({finger, {}}, [&](const SpriteRenderer& picture) {
        if (!picture.IsShownAt(finger)) return false;
        for (const Transform* place = &picture.Place(); place && !seen; place = place->Parent()) {
            auto taker = std::ranges::find(takers, &place->Owner(), [](auto* each) { return &each->Owner(); });
            if (taker != takers.end()) seen = *taker;
        }
        return seen || (picture.IsOpaqueAt(finger) && !ZDDraggableObject::IsInFinger(picture));
    });
    return seen;
}

/// By a doll or pet, and not held.
bool IsWorn(const ZDDraggableObject& thing) {
    Ref<ZDSocket> socket = thing.HoldingSocket();
    Ref<ZDDraggableObject> wearer = socket ? socket->DraggableParent() : nullptr;
    return wearer && RightPlace::IsDollOrPet(*wearer) && !RightPlace::IsHand(*socket);
}

/// A finger that has just let go of it has left it larger.
Rectangle PictureAtRest(ZDDraggableObject& thing) {
    auto measure = [&] { return ZDUtilities::CalculateBoundsFromRenderers(thing, thing.Physics()->customBounds); };
    return thing.Sprites() ? thing.Sprites()->AtFullSize(measure) : measure();
}

bool IsHiddenIn(ZDDraggableObject& carrier, ZDDraggableObject& thing) {
    constexpr size_t Few = 3;  // spots
    const Rectangle picture = PictureAtRest(thing);
    return Sight(picture.LeftBottomCorner(), picture.RightTopCorner()).Of(carrier).SpotsOf(thing).size() < Few;
}

/// The finger points between parts of what is in front, as of a necklace or a ladder.
bool IsEnclosed(Vec2 finger, IRequireOrderAndLayerUpdate* seen, IRequireOrderAndLayerUpdate* front) {
    constexpr Vec2 HalfGap{0.26f, 0};
    IRequireOrderAndLayerUpdate* both[] = {seen, front};
    return SeenAt(finger - HalfGap, both) == front && SeenAt(finger + HalfGap, both) == front;
}

/// It only takes fingers, as what lies over the drum while the machine washes.
bool IsBare(const Component& taker) {
    LentList<Ref<SpriteRenderer>> pictures;
    taker.Owner().AllBelow(*pictures);
    return std::ranges::none_of(*pictures, [](const auto& picture) { return picture->sprite; });
}

/// Areas are wider than pictures, and a spoon's would keep fingers off the rim of the plate beside it. But a doll
/// leaves what is small and near to the finger, a toy its knobs, and a basket the cherry that is all behind its front.
bool IsMeantBefore(IRequireOrderAndLayerUpdate* seen, IRequireOrderAndLayerUpdate* front, Vec2 finger) {
    auto *thing = dynamic_cast<ZDDraggableObject*>(seen), *other = dynamic_cast<ZDDraggableObject*>(front);
    if (!thing || ZDUtilities::IsChildOf(*front, ZDCameraManager::Instance()->GameCamera())) return false;
    if (!other) return !IsBare(*front) && !IsEnclosed(finger, seen, front);
    // Babies and pets are hardly larger than what they wear.
    if (RightPlace::IsDollOrPet(*thing) && !RightPlace::IsDollOrPet(*other))
        return IsWorn(*other) && !IsEnclosed(finger, seen, front);
    return !ZDUtilities::IsChildOf(*other, *thing) || !IsHiddenIn(*thing, *other);
}
}

Sight::Sight(Vec2 low, Vec2 high) {
    const Vec2 middle = (low + high) / 2, size = high - low;
    FindPicture({middle, size / 2}, [&](SpriteRenderer& picture) {
        const Box box = picture.WorldBounds();
        covers->push_back({&picture, &picture, nullptr, nullptr, box.Min(), box.Max()});
        return false;
    });
    std::array<Ref<Collider>, 1024> hits;
    const int count = engine::Physics::OverlapBox(middle, size, ZDCameraManager::Instance()->interactiveLayer, hits);
    const Vec2 tip{Fingertip, Fingertip};
    for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count))) {
        auto taker = TakerBy(*hit);
        if (!taker) continue;
        const Box box = hit->Bounds();
        covers->push_back(
            {taker.Get(), nullptr, hit.Get(), &taker->SortingGroup(), Vec2(box.Min()) - tip, Vec2(box.Max()) + tip});
    }
}

Sight::Sight(const Sight& all, const Component& whole) {
    std::ranges::copy_if(*all.covers, std::back_inserter(*covers),
                         [&](const Cover& each) { return ZDUtilities::IsChildOf(*each.owner, whole); });
}

bool Sight::Cover::Reaches(Vec2 otherLow, Vec2 otherHigh) const {
    return low.x < otherHigh.x && high.x > otherLow.x && low.y < otherHigh.y && high.y > otherLow.y;
}

bool Sight::Cover::IsAt(Vec2 spot) const {
    if (!Reaches(spot, spot)) return false;
    if (picture) return picture->IsOpaqueAt(spot);
    constexpr Vec2 Tip[] = {{0, 0}, {Fingertip, 0}, {-Fingertip, 0}, {0, Fingertip}, {0, -Fingertip}};
    return std::ranges::any_of(Tip, [&](Vec2 part) { return area->Contains(spot + part); });
}

bool Sight::Cover::IsInFrontOf(IRequireOrderAndLayerUpdate& thing) const {
    if (picture) return DrawOrder::NumberOf(*picture) > DrawOrder::NumberOf(thing.SortingGroup());
    return RenderUtilities::IsAInFront(*group, thing.SortingGroup());
}

std::vector<ZDDraggableObject*> Sight::Things() const {
    std::vector<ZDDraggableObject*> things;
    for (const Cover& each : *covers)
        if (auto* thing = dynamic_cast<ZDDraggableObject*>(each.owner); thing && &each.area->Owner() == &thing->Owner())
            things.push_back(thing);
    return things;
}

std::vector<Vec2> Sight::ButtonsBehind(ZDDraggableObject& thing) const {
    std::vector<Vec2> places;
    for (const Cover& each : *covers) {
        auto* button = dynamic_cast<ZDClickableObject*>(each.owner);
        if (!button || each.IsInFrontOf(thing) || button->Owner().Above<ZDDraggableObject>() || IsBare(*button))
            continue;
        const Vec2 middle = each.area->Bounds().center;
        if (std::ranges::none_of(*covers, [&](const Cover& other) {
                return other.IsAt(middle) && !ZDUtilities::IsChildOf(*other.owner, thing) &&
                       !ZDUtilities::IsChildOf(*other.owner, *button) && other.IsInFrontOf(*button);
            }))
            places.push_back(middle);
    }
    return places;
}

bool Sight::Reaches(Vec2 low, Vec2 high) const {
    return std::ranges::any_of(*covers, [&](const Cover& each) { return each.Reaches(low, high); });
}

bool Sight::Hides(Vec2 spot) const {
    return std::ranges::any_of(*covers, [&](const Cover& each) { return each.IsAt(spot); });
}

std::vector<Vec2> Sight::FreeSpots(ZDDraggableObject& thing, float way, auto&& counts) const {
    Rectangle picture = PictureAtRest(thing);
    picture.x += way;
    const Vec2 low = picture.LeftBottomCorner(), high = picture.RightTopCorner();
    LentList<const Cover*> inFront;
    for (const Cover& each : *covers)
        if (each.Reaches(low, high) && counts(*each.owner) && !ZDUtilities::IsChildOf(*each.owner, thing) &&
            each.IsInFrontOf(thing))
            inFront->push_back(&each);
    std::vector<Vec2> spots;
    for (int i = 0; i < Spots * Spots; ++i) {
        Vec2 share{static_cast<float>(i % Spots), static_cast<float>(i / Spots)};
        share = Vec2{ClearRim, ClearRim} + share * ((1 - 2 * ClearRim) / (Spots - 1));
        const Vec2 spot{low.x + picture.width * share.x, low.y + picture.height * share.y};
        if (std::ranges::none_of(*inFront, [&](const Cover* each) { return each->IsAt(spot); })) spots.push_back(spot);
    }
    return spots;
}

std::vector<Vec2> Sight::SpotsOf(ZDDraggableObject& thing, float way, const Component* without) const {
    return FreeSpots(thing, way,
                     [&](const Component& other) { return !without || !ZDUtilities::IsChildOf(other, *without); });
}

bool Sight::IsHiddenForGood(ZDDraggableObject& thing, int enough, const Component* whole) {
    // A mop is drawn in parts while it is held, and hears only after this that it was let go.
    if (SortingGroup& group = thing.SortingGroup(); !group.IsEnabled()) {
        group.SetEnabled(true);
        const bool isHidden = IsHiddenForGood(thing, enough, whole);
        group.SetEnabled(false);
        return isHidden;
    }
    const Rectangle picture = PictureAtRest(thing);
    const Sight sight(picture.LeftBottomCorner(), picture.RightTopCorner());
    auto stays = [&](const Component& other) {
        return !other.Owner().Above<ZDDraggableObject>() && (!whole || ZDUtilities::IsChildOf(other, *whole));
    };
    return std::ssize(sight.FreeSpots(thing, 0, stays)) < enough;
}

bool Sight::IsSeenAt(Vec2 finger, ZDDraggableObject& thing, const ZDDraggableObject& held) {
    constexpr float Tip = 0.2f, Rim = 0.9f * Tip;
    LentList<Vec2> open;  // parts of the tip below which nothing was seen yet
    for (Vec2 part : {Vec2{}, Vec2{-Rim, 0}, Vec2{Rim, 0}, Vec2{0, -Rim}, Vec2{0, Rim}}) open->push_back(finger + part);
    bool isSeen = false;
    FindPicture({finger, {Tip, Tip}}, [&](const SpriteRenderer& picture) {
        if (ZDUtilities::IsChildOf(picture, held)) return false;
        if (ZDUtilities::IsChildOf(picture, thing)) {
            const Box box = picture.WorldBounds();
            const Rect own{box.Min().x, box.Min().y, box.Size().x, box.Size().y};
            isSeen = std::ranges::any_of(*open, [&](Vec2 part) { return own.Contains(part); });
        } else std::erase_if(*open, [&](Vec2 part) { return picture.IsOpaqueAt(part); });
        return isSeen || open->empty();
    });
    return isSeen;
}

Ref<IInput> Sight::TakenAt(Vec2 finger, LayerMask layers, const ZDDraggableObject* held) {
    constexpr int AlwaysTakenOrder = 12345;
    std::array<Ref<Collider>, 128> hits;
    const int count = engine::Physics::OverlapCircle(finger, Fingertip, layers, hits);
    LentList<IRequireOrderAndLayerUpdate*> takers;
    IRequireOrderAndLayerUpdate* front = nullptr;
    for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count))) {
        IRequireOrderAndLayerUpdate* taker = TakerBy(*hit).Get();
        if (!taker || (held && ZDUtilities::IsChildOf(*taker, *held))) continue;
        if (taker->SortingOrder() == AlwaysTakenOrder) return dynamic_cast<IInput*>(taker);
        takers->push_back(taker);
        if (!front || RenderUtilities::IsAInFront(taker->SortingGroup(), front->SortingGroup())) front = taker;
    }
    auto* seen = takers->size() > 1 ? SeenAt(finger, *takers) : front;
    return dynamic_cast<IInput*>(seen && seen != front && (held || IsMeantBefore(seen, front, finger)) ? seen : front);
}
