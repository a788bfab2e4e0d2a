#include "game/household/ovens/ZDECastleOvenTwo.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"

void ZDECastleOvenTwo::Start() {
    Kit::Enable(iconSr);  // it may have been saved while it blinked
    isInCd = false;
    RecipeOven::Start();
}

// Ends a bake, its cool-down and the blinking.
void ZDECastleOvenTwo::ResetThings() {
    StopRoutines();
    SwitchLightsOff();
    Kit::Enable(iconSr);
    isInCd = false;
}

void ZDECastleOvenTwo::Choose(int step) {
    ResetThings();
    RecipeOven::Choose(step);
}

void ZDECastleOvenTwo::ShowStock() {
    if (Current().IsUsedUp()) StartRoutine(Blinking());
}

void ZDECastleOvenTwo::OvenHandle(Object*, Vec2) {
    if (isInCd) return;
    ResetThings();
    if (Current().IsUsedUp()) Kit::PlaySoundAt(*this, ehSound);
    StartRoutine(Current().IsUsedUp() ? Blinking() : YBake());
}

Routine ZDECastleOvenTwo::YBake() {
    // Locked, the door passes a press on to the oven behind it, which ignores it.
    Kit::TapLock door;
    if (doorClick) door = Kit::TapLock(doorClick->Owner());
    isInCd = true;
    Recipe recipe = Current();
    co_await IndicatorAnimation(recipe);
    co_await Seconds(coolDownSec);
    isInCd = false;
}

Routine ZDECastleOvenTwo::Blinking() {
    for (int i = 0; i < 3; ++i)
        for (bool shown : {false, true}) {
            Kit::Enable(iconSr, shown);
            co_await Seconds(0.3f);
        }
}

void ZDECastleOvenTwo::ClickSpawnerWithSprite::Describe(TypeBuilder<ClickSpawnerWithSprite>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECastleOvenTwo+ClickSpawnerWithSprite");
    type.Field("spawner", &ClickSpawnerWithSprite::spawner);
    type.Field("icon", &ClickSpawnerWithSprite::icon);
}
template struct Registered<ZDECastleOvenTwo::ClickSpawnerWithSprite>;

void ZDECastleOvenTwo::Describe(TypeBuilder<ZDECastleOvenTwo>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECastleOvenTwo");
    type.Base<RecipeOven>();
    type.Field("coolDownSec", &ZDECastleOvenTwo::coolDownSec);
    type.Field("isInCd", &ZDECastleOvenTwo::isInCd);
    type.Field("spawnerWithSprite", &ZDECastleOvenTwo::spawnerWithSprite);
    type.Field("ehSound", &ZDECastleOvenTwo::ehSound);
}
template struct Registered<ZDECastleOvenTwo>;
