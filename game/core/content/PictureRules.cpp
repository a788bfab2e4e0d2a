// The rules by which content fits a thing's colliders to its picture and its draw order to its place.
#include <algorithm>
#include <cmath>
#include <limits>
#include "engine/content/ContentBuild.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/Engine.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
constexpr float SmallestTouchBox = 0.9f;
constexpr float HalfViewHeight = 5;

struct PictureExtent {
    static constexpr float Far = std::numeric_limits<float>::max();
    Vec2 min{Far, Far}, max{-Far, -Far};

    /// Of the sprites at and below the thing, in its own units. What is switched off or has a collider of its own
    /// (a socket with its content, another thing) is no part of the picture.
    explicit PictureExtent(const SceneObject& thing) {
        Add(thing, thing.Place());
        if (min.x > max.x) min = max = {};
    }

    bool Stands() const { return min.y > -0.05f; }

    void Add(const SceneObject& part, const Transform& thing) {
        if (Ref<SpriteRenderer> renderer = part.Get<SpriteRenderer>(); renderer && renderer->sprite)
            for (Vec2 corner : renderer->sprite->Corners()) {
                Vec3 shown{renderer->flipX ? -corner.x : corner.x, renderer->flipY ? -corner.y : corner.y, 0};
                Vec3 point = thing.ToLocal(part.Place().ToWorld(shown));
                min = {std::min(min.x, point.x), std::min(min.y, point.y)};
                max = {std::max(max.x, point.x), std::max(max.y, point.y)};
            }
        for (Transform* child : part.Place().Children())
            if (child->Owner().IsActive() && !child->Owner().Get<Collider>()) Add(child->Owner(), thing);
    }
};

Value TouchSize(Component& collider, ContentBuild&) {
    PictureExtent picture(collider.Owner());
    return Vec2{std::max(picture.max.x - picture.min.x, SmallestTouchBox),
                std::max(picture.max.y - picture.min.y, SmallestTouchBox)};
}

/// A box that is larger than the picture grows upwards from what stands, and to all sides from what hangs.
Value TouchOffset(Component& collider, ContentBuild&) {
    PictureExtent picture(collider.Owner());
    auto* box = dynamic_cast<BoxCollider*>(&collider);
    Vec2 middle = (picture.min + picture.max) * 0.5f;
    return Vec2{middle.x, box && picture.Stands() ? picture.min.y + box->Size().y / 2 : middle.y};
}

/// A fifth as wide as the picture, so that a thing falls off an edge when more than half of it hangs over.
Value FootSize(Component& collider, ContentBuild&) {
    PictureExtent picture(collider.Owner());
    return Vec2{std::max((picture.max.x - picture.min.x) / 5, 0.1f), 0.3f};
}

/// What is large lands with a deeper sound, so that a heap of things does not clatter in unison.
Value PitchOfSize(Component& thing, ContentBuild&) {
    constexpr float Usual = 0.8f;  // square units
    PictureExtent picture(thing.Owner());
    Vec2 size = picture.max - picture.min;
    return std::clamp(std::pow(Usual / std::max(size.x * size.y, 0.01f), 0.08f), 0.85f, 1.18f);
}

/// At the pivot of what stands, else on the picture's lower edge: a crown's is above the pivot, a scarf's below.
Value FootOffset(Component& collider, ContentBuild&) {
    PictureExtent picture(collider.Owner());
    auto* box = dynamic_cast<BoxCollider*>(&collider);
    bool standsOnPivot = picture.Stands() && picture.min.y < 0.05f;
    return Vec2{0, (standsOnPivot ? 0 : picture.min.y) + (box ? box->Size().y / 2 : 0)};
}

/// The order that a surface would give to the thing had it been put there in play.
Value OrderOfFeet(Component& group, ContentBuild& build) {
    for (Transform* above = group.Place().Parent(); above; above = above->Parent())
        if (Ref<SortingGroup> outer = above->Owner().Get<SortingGroup>(); outer && outer->IsEnabled())
            return group.Place().Index() + 1;
    float feet = group.Place().WorldPosition().y;
    if (Ref<ZDPhysics> physics = group.Owner().Get<ZDPhysics>(); physics && physics->SupportCollider()) {
        Collider& support = *physics->SupportCollider();
        build.Settle(support);
        feet += std::min(support.Offset().y, 0.f);  // a doll's are far below its pivot
    }
    return ZDUtilities::GetOrderByY(feet, HalfViewHeight);
}

const bool hasPictureRules =
    ContentBuild::AddRule("touchSize", TouchSize) && ContentBuild::AddRule("touchOffset", TouchOffset) &&
    ContentBuild::AddRule("footSize", FootSize) && ContentBuild::AddRule("footOffset", FootOffset) &&
    ContentBuild::AddRule("pitchOfSize", PitchOfSize) && ContentBuild::AddRule("feet", OrderOfFeet);
}
