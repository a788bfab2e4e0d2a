#include "game/village/hotel/ZDEFoodItemNoSprite.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/household/food/Eating.h"
#include "game/kit/Lists.h"

void ZDEFoodItemNoSprite::Start() { FillFromCildren(spawner); }

bool ZDEFoodItemNoSprite::CheckType(CulteryType type) { return Kit::Contains(canTakeWith, type); }
bool ZDEFoodItemNoSprite::CheckTypeFood(CulteryType type) { return Kit::Contains(canTakeFoodWith, type); }
bool ZDEFoodItemNoSprite::SpawnFood() { return spawner && spawner->GenerateNewItem(); }

Ref<SceneObject> ZDEFoodItemNoSprite::GetBlueprint() {
    Transform* first = spawner && spawner->spawnTarget ? Kit::At(spawner->spawnTarget->Children(), 0) : nullptr;
    return first ? &first->Owner() : nullptr;
}

Ref<AudioClip> ZDEFoodItemNoSprite::GetFoodSound() { return Eating::AnySoundOf(generalConsumeSound); }

void ZDEFoodItemNoSprite::Describe(TypeBuilder<ZDEFoodItemNoSprite>& type) {
    type.Name("Game", "Zandrel.Custom.Hotel.ZDEFoodItemNoSprite");
    type.Base<ZDBehaviour, ZDEIFoodItem>();
    type.Field("foodSprite", &ZDEFoodItemNoSprite::foodSprite);
    type.Field("generalConsumeSound", &ZDEFoodItemNoSprite::generalConsumeSound);
    type.Field("canTakeFoodWith", &ZDEFoodItemNoSprite::canTakeFoodWith);
    type.Field("canTakeWith", &ZDEFoodItemNoSprite::canTakeWith);
}
template struct Registered<ZDEFoodItemNoSprite>;
