#include "game/fairy/effects/ZDCFairySelfDestroy.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void ZDCFairySelfDestroy::Start() { DestroyAfter(&Owner(), 0.6f); }

void ZDCFairySelfDestroy::Describe(TypeBuilder<ZDCFairySelfDestroy>& type) {
    type.Name("Game", "Zandrel.Fairy.Custom.ZDCFairySelfDestroy");
    type.Base<Component>();
}
template struct Registered<ZDCFairySelfDestroy>;
