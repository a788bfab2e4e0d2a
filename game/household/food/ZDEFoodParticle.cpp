#include "game/household/food/ZDEFoodParticle.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"

static Color NearColor(const Color& color) {
    auto offset = [] { return Chance().Between(-0.04f, 0.06f); };
    return {color.r + offset(), color.g + offset(), color.b + offset(), color.a};
}

void ZDEFoodParticle::ShowFoodParticle(Vec3 position, int sortingLayerID, int sortingOrder, const Color& color) {
    auto pool = ZDPoolManager::Instance();
    if (!pool || !pool->foodParticle) return Log::Warning("Please assign foodParticle in ZDPoolManager!");

    SceneObject& crumbs = Copy(*pool->foodParticle, position - Vec3{0, 0, 0.01f}, {});
    Kit::NeverSave(&crumbs);
    Kit::SortEffects(&crumbs, sortingLayerID, sortingOrder);
    if (Ref<ParticleSystem> system = crumbs.Below<ParticleSystem>()) {
        system->color.first = NearColor(color);
        system->color.second = NearColor(color);
        system->Play();
    }
    DestroyAfter(&crumbs, 0.5f);
}

void ZDEFoodParticle::Describe(TypeBuilder<ZDEFoodParticle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFoodParticle");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDEFoodParticle>;
