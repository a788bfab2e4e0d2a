#include "engine/render/MeasureSprites.h"
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/core/math/Quaternion.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

/// Where something below the root stands when the root has the scale 1 and nothing above it.
static Matrix PlaceAtUnitScale(const Transform& place, const Transform& root) {
    bool isRoot = &place == &root;
    if (!isRoot && !place.Parent()) return place.World();
    Matrix from;
    if (!isRoot) from = PlaceAtUnitScale(*place.Parent(), root);
    Quaternion turn = isRoot ? place.WorldRotation() : place.Rotation();
    Vec3 scale = isRoot ? Vec3{1, 1, 1} : place.Scale();
    auto direction = [&](const Vec3& axis) {
        Vec3 d = turn * axis;
        return from.x * d.x + from.y * d.y + from.z * d.z;
    };
    return {direction({scale.x, 0, 0}), direction({0, scale.y, 0}), direction({0, 0, scale.z}),
            from.ToWorld(isRoot ? place.WorldPosition() : place.Position()), false};
}

Box MeasureSprite(const SceneObject& root, const SpriteRenderer& renderer) {
    Matrix place = PlaceAtUnitScale(renderer.Place(), root.Place());
    return Batch::Measure(renderer, place).Joined({place.at, {}});
}

bool MeasureSprites(const SceneObject& root, const std::function<bool(const SpriteRenderer&)>& filter,
                    MeasureScale scale, Box& box) {
    LentList<Ref<SpriteRenderer>> renderers;
    root.AllBelow(*renderers);
    bool isFound = false;
    for (const Ref<SpriteRenderer>& renderer : *renderers) {
        if (filter && !filter(*renderer)) continue;
        Box own = scale == MeasureScale::AsShown ? renderer->WorldBounds() : MeasureSprite(root, *renderer);
        box = isFound ? box.Joined(own) : own;
        isFound = true;
    }
    return isFound;
}

}
