#include "game/household/ovens/ZDECastleOven.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"

void ZDECastleOven::ShowStock() { Kit::Enable(x, Current().IsUsedUp()); }

void ZDECastleOven::OvenHandle(Object*, Vec2) {
    ShowStock();  // a dish may have been eaten, and so be in stock again
    if (Current().IsUsedUp()) return OpenDoor(Current());
    StartRoutine(IndicatorAnimation(Current()));
}

void ZDECastleOven::ClickSpawnerWithSprite::Describe(TypeBuilder<ClickSpawnerWithSprite>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECastleOven+ClickSpawnerWithSprite");
    type.Field("spawner", &ClickSpawnerWithSprite::spawner);
    type.Field("icon", &ClickSpawnerWithSprite::icon);
}
template struct Registered<ZDECastleOven::ClickSpawnerWithSprite>;

void ZDECastleOven::Describe(TypeBuilder<ZDECastleOven>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECastleOven");
    type.Base<RecipeOven>();
    type.Field("spawnerWithSprite", &ZDECastleOven::spawnerWithSprite);
    type.Field("x", &ZDECastleOven::x);
}
template struct Registered<ZDECastleOven>;
