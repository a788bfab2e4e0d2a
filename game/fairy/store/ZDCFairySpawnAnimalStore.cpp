#include "game/fairy/store/ZDCFairySpawnAnimalStore.h"
#include <utility>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"

static const AnimatorName<ZDCFairySpawnAnimalStore> MakeRoom("makeRoom", [](ZDCFairySpawnAnimalStore& bell) {
    return bell.animalBlueprint ? bell.animalBlueprint->Get<Animator>() : nullptr;
});

static constexpr float stillOnStage = 0.32f;  // of its whole show

void ZDCFairySpawnAnimalStore::OnPointerDown(Object*, Vec2) {
    if (!spawner || !animalBlueprint) return;
    SceneObject& copy = Copy(*animalBlueprint, spawner->Place().WorldPosition(), {});
    DestroyAfter(&copy, 5);
    if (onStage && onStage->NormalizedTime() < stillOnStage) onStage->Play(MakeRoom);
    onStage = copy.Get<Animator>();
    if (std::exchange(goesRight, !goesRight)) copy.Place().SetScale({-1, 1, 1});
    if (randomIndex == lastIndex) randomIndex = 1 + Kit::Another(lastIndex - 1, Kit::Count(sprites) - 1);
    lastIndex = randomIndex;

    Transform* child = copy.Place().Child("Sprites");
    sprite = child ? &child->Owner() : nullptr;
    Ref<SpriteRenderer> picture = sprite ? sprite->Below<SpriteRenderer>() : nullptr;
    if (picture && Kit::Has(sprites, randomIndex)) picture->sprite = Kit::At(sprites, randomIndex);
}

void ZDCFairySpawnAnimalStore::Describe(TypeBuilder<ZDCFairySpawnAnimalStore>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairySpawnAnimalStore");
    type.Base<ZDInteractive>();
    type.Field("spawner", &ZDCFairySpawnAnimalStore::spawner);
    type.Field("animalBlueprint", &ZDCFairySpawnAnimalStore::animalBlueprint);
    type.Field("sprite", &ZDCFairySpawnAnimalStore::sprite);
    type.Field("sprites", &ZDCFairySpawnAnimalStore::sprites);
    type.Field("randomIndex", &ZDCFairySpawnAnimalStore::randomIndex);
    type.Field("lastIndex", &ZDCFairySpawnAnimalStore::lastIndex);
}
template struct Registered<ZDCFairySpawnAnimalStore>;
