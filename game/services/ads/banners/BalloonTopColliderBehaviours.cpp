#include "game/services/ads/banners/BalloonTopColliderBehaviours.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void BalloonTopColliderBehaviours::SetPosition(float y) {
    for (const Ref<SceneObject>& block : balloonBlock) {
        if (!block) continue;
        const Vec3 place = block->Place().WorldPosition();
        block->Place().SetWorldPosition({place.x, y, place.z});
    }
}

void BalloonTopColliderBehaviours::Describe(TypeBuilder<BalloonTopColliderBehaviours>& type) {
    type.Name("Game", "BalloonTopColliderBehaviours");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("positionWithAds", &BalloonTopColliderBehaviours::positionWithAds);
    type.Field("balloonBlock", &BalloonTopColliderBehaviours::balloonBlock);
    type.Method("SetPosition", &BalloonTopColliderBehaviours::SetPosition);
}
template struct Registered<BalloonTopColliderBehaviours>;
