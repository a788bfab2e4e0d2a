#include "game/fairy/meadow/ZDECarrotSpawner.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"

int ZDECarrotSpawner::SecondsToGrow() const { return Chance().Between(4, 6); }

void ZDECarrotSpawner::Describe(TypeBuilder<ZDECarrotSpawner>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDECarrotSpawner");
    type.Base<GrowingBeds>();
    type.Field("maxCarrots", &ZDECarrotSpawner::maxCarrots);
    type.Field("startSprite", &ZDECarrotSpawner::startSprite);
}
template struct Registered<ZDECarrotSpawner>;
