#include "game/household/ovens/RecipeOven.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"

bool RecipeOven::Recipe::HasStock() const {
    return spawner && spawner->poolTransform && !spawner->poolTransform->Children().empty();
}

bool RecipeOven::Recipe::IsInOven() const {
    return spawner && spawner->spawnTarget && spawner->spawnTarget->Children().size() >= 2;
}

void RecipeOven::Recipe::ShowDishPlace(bool shown) const {
    constexpr float outOfSight = 50;
    if (spawner && spawner->spawnTarget) spawner->spawnTarget->SetPosition({0, shown ? 0 : outOfSight, 0});
}

void RecipeOven::Start() {
    if (leftArrowClick) leftArrowClick->OnPointerDown.Add(this, &RecipeOven::LeftHandle);
    if (rightArrowClick) rightArrowClick->OnPointerDown.Add(this, &RecipeOven::RightHandle);
    if (ovenClick) ovenClick->OnPointerDown.Add(this, &RecipeOven::OvenHandle);
    if (doorClick) doorClick->OnPointerDown.Add(this, &RecipeOven::DoorHandle);
    if (Ref<ZDEClickObjectAnimation> door = Door()) door->onStartAnimReached.Add(this, &RecipeOven::HandleShut);
    curr = Kit::Limited(curr, RecipeCount());
    if (IsLit()) CallLater(&RecipeOven::BakeAnew, 0);  // when the spawners have started, too
    SwitchLightsOff();
    ShowRecipe();
}

// The game ended in a bake.
void RecipeOven::BakeAnew() { OvenHandle(this, {}); }

bool RecipeOven::IsLit() const {
    if (!indicator) return false;
    return std::ranges::any_of(indicator->Children(), [](Transform* each) {
        Ref<SpriteRenderer> light = each->Owner().Get<SpriteRenderer>();
        return light && light->IsEnabled();
    });
}

void RecipeOven::Choose(int step) {
    Current().ShowDishPlace(false);
    curr = Kit::Wrapped(curr + step, RecipeCount());
    ShowRecipe();
}

void RecipeOven::ShowRecipe() {
    Current().ShowDishPlace(IsOpen());
    if (iconSr) iconSr->sprite = Current().icon;
    ShowStock();
}

void RecipeOven::SwitchLightsOff() {
    if (indicator)
        for (Transform* light : indicator->Children()) Kit::Enable(light->Owner().Get<SpriteRenderer>(), false);
}

Routine RecipeOven::IndicatorAnimation(Recipe recipe) {
    constexpr float secondsEach = 0.2f;
    Kit::TapLock left, right;
    if (leftArrowClick) left = Kit::TapLock(leftArrowClick->Owner());
    if (rightArrowClick) right = Kit::TapLock(rightArrowClick->Owner());

    Ref<SpriteRenderer> light;
    for (int i = 0; indicator && Kit::Has(indicator->Children(), i); ++i) {
        Kit::Enable(light, false);
        light = Kit::At(indicator->Children(), i)->Owner().Get<SpriteRenderer>();
        Kit::Enable(light);
        co_await Seconds(secondsEach);
    }
    Kit::PlaySoundAt(*this, finishedSound);
    // Asked only now, so that two bakes side by side make one dish.
    if (recipe.HasStock() && !recipe.IsInOven()) recipe.spawner->GenerateNewItem();
    OpenDoor(recipe);
    co_await Seconds(secondsEach);
    Kit::Enable(light, false);
}

// ---- the door

Ref<ZDEClickObjectAnimation> RecipeOven::Door() const {
    return doorClick ? doorClick->Owner().Get<ZDEClickObjectAnimation>() : nullptr;
}

bool RecipeOven::IsOpen() const {
    Ref<ZDEClickObjectAnimation> door = Door();
    return door && door->KeptState() != 0;
}

void RecipeOven::OpenDoor(const Recipe& recipe) {
    recipe.ShowDishPlace(true);
    // Merely playing the animation would shut a door that stands open, with the dish behind it.
    Ref<ZDEClickObjectAnimation> door = Door();
    if (!door || IsOpen()) return;
    door->inverse = false;
    door->PlayAnimation(true);
}

// Whichever way the door turns now, one sees inside until it is shut.
void RecipeOven::DoorHandle(Object*, Vec2) {
    Recipe recipe = Current();
    recipe.ShowDishPlace(true);
    ShowStock();
    if (recipe.spawner && recipe.spawner->spawnTarget && !recipe.HasStock())
        Log::Info(std::to_string(recipe.spawner->spawnTarget->Children().size()) + " " + recipe.spawner->Owner().name,
                  this);
}

void RecipeOven::HandleShut(Object*) { Current().ShowDishPlace(false); }

void RecipeOven::Describe(TypeBuilder<RecipeOven>& type) {
    type.Name("Game", "Zandrel.Extensions.RecipeOven");
    type.Base<ZDBehaviour>();
    type.Field("doorClick", &RecipeOven::doorClick);
    type.WorkedOut("isOpen", &RecipeOven::IsOpen);
    type.Field("leftArrowClick", &RecipeOven::leftArrowClick);
    type.Field("rightArrowClick", &RecipeOven::rightArrowClick);
    type.Field("curr", &RecipeOven::curr);
    type.Field("ovenClick", &RecipeOven::ovenClick);
    type.Field("iconSr", &RecipeOven::iconSr);
    type.Field("indicator", &RecipeOven::indicator);
    type.Field("finishedSound", &RecipeOven::finishedSound);
    type.Method("BakeAnew", &RecipeOven::BakeAnew);
}
template struct Registered<RecipeOven>;
