#include "game/behaviours/motion/ZDEFollowing.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void ZDEFollowing::Update() {
    Ref<Transform> leader = followSceneObject.GetTarget<Transform>();
    if (!leader) return;
    Place().SetWorldPosition(leader->WorldPosition());
    Place().SetWorldRotation(leader->WorldRotation());
}

void ZDEFollowing::Describe(TypeBuilder<ZDEFollowing>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFollowing");
    type.Base<ZDBehaviour>();
    type.Field("followSceneObject", &ZDEFollowing::followSceneObject);
}
template struct Registered<ZDEFollowing>;
