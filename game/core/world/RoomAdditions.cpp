#include "game/core/world/RoomAdditions.h"
#include <algorithm>
#include <unordered_map>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDSpawnerBase.h"
#include "game/core/world/Edition.h"
#include "game/core/world/ZDRoom.h"

namespace {
int EditionOf(const SceneObject& object) {
    Ref<Edition> edition = object.Get<Edition>();
    return edition ? edition->number : 0;
}

bool IsThing(const SceneObject& object) { return object.Get<ZDDraggableObject>(); }

/// A tray that is carried does so too, but stands where the child has put it.
bool TakesThings(const SceneObject& object) {
    return !IsThing(object) &&
           (object.Get<ISensitive>() || object.Get<ZDSensitiveTargetBase>() || object.Get<ZDPlacementCollider>());
}

/// A spawner makes more by itself.
bool HasRunDry(const Transform& pool) {
    return std::ranges::none_of(pool.Children(), [](const Transform* child) { return IsThing(child->Owner()); }) &&
           !pool.Parent()->Owner().Get<ZDSpawnerBase>();
}

/// Takes out of a likeness what the child has already, somewhere. A pool that is new, or has run dry, gets its stock;
/// of that, too, the child may have the first ones. A cupboard that is shut is no pool.
void LeaveOnlyStock(SceneObject& likeness, const Transform* old) {
    const bool fillsUp = !likeness.IsActive() && !TakesThings(likeness) && (!old || HasRunDry(*old));
    for (Transform* child : std::vector(likeness.Place().Children())) {
        SceneObject& part = child->Owner();
        if (!IsThing(part)) {
            LeaveOnlyStock(part, old ? old->Child(part.name) : nullptr);
            continue;
        }
        if (fillsUp) Stocks::Another(part, &likeness);
        DestroyNow(&part);
    }
}

void Mend(SceneObject& old, SceneObject& likeness) {
    LeaveOnlyStock(likeness, &old.Place());
    engine::LifeCycle::Complete(old, likeness, &TakesThings);
    old.Get<Edition>()->number = EditionOf(likeness);
}

/// A board for a sill that is painted on the wall is not, nor is a stock: they hide nothing.
bool IsDrawn(const SceneObject& object) {
    std::vector<Ref<SpriteRenderer>> pictures;
    object.AllBelow(pictures);
    return std::ranges::any_of(pictures, [](const Ref<SpriteRenderer>& each) { return each->sprite; });
}

Transform* Follow(const SceneObject& saved, const std::vector<std::string>& way) {
    Transform* place = &saved.Place();
    for (const std::string& name : way)
        if (place) place = place->Child(name);
    return place;
}

Ref<SpriteRenderer> PictureOf(const SceneObject& thing) {
    Ref<ZDSprites> sprites = thing.Below<ZDSprites>(Inactive::Include);
    return sprites ? sprites->Owner().Get<SpriteRenderer>() : nullptr;
}

void MendThing(SceneObject& old, SceneObject& likeness) {
    Mend(old, likeness);
    if (Ref<ZDPhysics> physics = old.Get<ZDPhysics>(), today = likeness.Get<ZDPhysics>(); physics && today) {
        physics->sweepType = today->sweepType;
        physics->boxSize = today->boxSize;
        physics->boxOffset = today->boxOffset;
    }
    // A bag that opens has a picture for each state.
    if (Ref<SpriteRenderer> picture = PictureOf(old), today = PictureOf(likeness); picture && today && !today->sprite)
        picture->sprite = nullptr;
}
}

void RoomAdditions::Wake() {
    Ref<ZDRoom> room = Owner().Get<ZDRoom>();
    Ref<SceneObject> saved = room ? room->SaveHierarchy : nullptr;
    if (!saved) return;
    today = EditionOf(*saved);
    Way above;
    NoteFurniture(*saved, above);
    std::vector<Ref<ZDDraggableObject>> all;
    saved->AllBelow(all, Inactive::Include);
    for (const Ref<ZDDraggableObject>& thing : all)
        if (EditionOf(thing->Owner()) > 0) things.emplace_back(&engine::LifeCycle::CopyLoose(thing->Owner()));
}

void RoomAdditions::NoteFurniture(const SceneObject& built, Way& above) {
    for (Transform* child : built.Place().Children()) {
        const SceneObject& object = child->Owner();
        if (IsThing(object)) continue;
        if (EditionOf(object) > 0) furniture.push_back({&engine::LifeCycle::CopyLoose(object), above});
        above.push_back(object.name);
        if (Ref<ZDClickableObject> button = object.Get<ZDClickableObject>(); button && !button->actAsBackground)
            handles.push_back(above);
        NoteFurniture(object, above);
        above.pop_back();
    }
}

void RoomAdditions::BringInto(SceneObject& saved) {
    Ref<Edition> edition = saved.Get<Edition>();
    if (!edition) edition = &saved.Add<Edition>();
    BringFurniture(saved, std::exchange(edition->number, today));
    for (const Way& handle : handles)
        if (Transform* place = Follow(saved, handle))
            if (Ref<ZDClickableObject> button = place->Owner().Get<ZDClickableObject>())
                button->actAsBackground = false;
    MendThings(saved);
}

void RoomAdditions::BringFurniture(SceneObject& saved, int before) {
    haveCome = false;
    for (const auto& [likeness, above] : furniture) {
        if (EditionOf(*likeness) <= before) continue;
        Transform* place = Follow(saved, above);
        if (!place) continue;
        if (Transform* old = place->Child(likeness->name)) {
            Mend(old->Owner(), *likeness);
        } else {
            engine::LifeCycle::CopyLoose(*likeness).Place().SetParent(place, engine::Keep::Local);
            haveCome |= IsDrawn(*likeness);
        }
    }
}

void RoomAdditions::MendThings(const SceneObject& saved) {
    std::unordered_map<int32_t, Ref<SceneObject>> likenesses;  // of all rooms, because the child carries things about
    for (const Ref<ZDRoom>& room : ZDRoom::rooms)
        if (Ref<RoomAdditions> additions = room ? room->Owner().Get<RoomAdditions>() : nullptr)
            for (const Ref<SceneObject>& thing : additions->things)
                if (Ref<ZDIdentifier> identifier = thing->Get<ZDIdentifier>())
                    likenesses.emplace(identifier->ID, thing);
    std::vector<Ref<ZDDraggableObject>> all;
    saved.AllBelow(all, Inactive::Include);
    for (const Ref<ZDDraggableObject>& thing : all) {
        auto found = likenesses.find(thing->IdentifierID());
        if (found != likenesses.end() && EditionOf(thing->Owner()) < EditionOf(*found->second))
            MendThing(thing->Owner(), *found->second);
    }
}

void RoomAdditions::OnDestroyed() {
    for (const Furniture& each : furniture) DestroyNow(each.likeness);
    for (const Ref<SceneObject>& thing : things) DestroyNow(thing);
}

void RoomAdditions::Describe(TypeBuilder<RoomAdditions>& type) {
    type.Name("Game", "RoomAdditions");
    type.Base<ZDBehaviour>();
}
template struct Registered<RoomAdditions>;
