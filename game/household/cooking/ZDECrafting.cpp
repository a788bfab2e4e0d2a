#include "game/household/cooking/ZDECrafting.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/cooking/ZDEEgg.h"
#include "game/household/drinks/ZDEBottle.h"
#include "game/household/drinks/ZDELiquidItem.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/food/ZDEIcecreamHandler.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static void StopPs(ParticleSystem* system) {
    if (!system) return;
    system->Stop();
    system->Clear();
}

static Ref<ParticleSystem> StoppedSystemOf(const SceneObject* holder) {
    Ref<ParticleSystem> system = holder ? holder->Below<ParticleSystem>() : nullptr;
    StopPs(system);
    return system;
}

static bool IsPartOf(const std::string& part, const std::string& name) {
    return !part.empty() && Kit::NameContains(name, part);
}

// Food and bottles would otherwise react to what else lies under them.
static void SetOwnPlay(const ZDDraggableObject& draggable, bool enabled) {
    Kit::Enable(draggable.Owner().Get<ZDEBottle>(), enabled);
    if (!draggable.Owner().Get<ZDEIcecreamHandler>()) Kit::Enable(draggable.Owner().Get<ZDEFoodItem>(), enabled);
}

void ZDECrafting::Wake() {
    if (snapLiquidTo == Vec2{}) snapLiquidTo = {-0.02f, 0.48f};
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDECrafting::BeforeSave);
    hovering = Owner().Below<ZDHovering>(Inactive::Include);
    if (!hovering) return;
    hovering->OnDraggableEnterRegion.Add(this, &ZDECrafting::OnDraggableEnter);
    hovering->OnDraggableHoldHover.Add(this, &ZDECrafting::OnDraggableHold);
    hovering->OnDraggableLeaveRegion.Add(this, &ZDECrafting::OnDraggableLeave);
    hovering->OnDraggableDropOverRegion.Add(this, &ZDECrafting::OnDraggableDrop);
}

void ZDECrafting::Start() {
    if (IsEmptyInventory()) Kit::Hide(fillObject);
    Kit::Hide(globalEffect.go);
    for (const Recipe& recipe : recipes) Kit::Hide(recipe.effect.go);
    psSolid = StoppedSystemOf(solidParticleSystem);
    psLiquid = StoppedSystemOf(liquidParticleSystem);
}

// ---- recipes

bool ZDECrafting::IsEmptyInventory() const {
    return std::ranges::none_of(
        recipes, [](const Recipe& recipe) { return std::ranges::any_of(recipe.ingredients, &Ingredient::gotit); });
}

void ZDECrafting::ClearInventory() {
    for (Recipe& recipe : recipes)
        for (Ingredient& ingredient : recipe.ingredients) ingredient.gotit = false;
}

void ZDECrafting::ResetAll() {
    Kit::Hide(fillObject);
    ClearInventory();
    canCraft = true;
}

const ZDECrafting::Recipe* ZDECrafting::GetLastRecipe() const {
    return Kit::Has(recipes, lastRecipe) ? &recipes[lastRecipe] : nullptr;
}

const ZDECrafting::Ingredient* ZDECrafting::IsValidIngredient(const ZDDraggableObject& draggable) const {
    for (const Recipe& recipe : recipes)
        for (const Ingredient& ingredient : recipe.ingredients)
            if (IsPartOf(ingredient.name, draggable.Owner().name)) return &ingredient;
    return nullptr;
}

void ZDECrafting::ReceiveIngredient(std::string name, ZDDraggableObject* draggable) {
    if (name.empty()) return;
    for (int index = 0; index < Kit::Count(recipes); ++index) {
        for (Ingredient& ingredient : recipes[index].ingredients)
            if (!ingredient.gotit && IsPartOf(ingredient.name, name)) ProcessIngredient(ingredient, draggable);
        if (ProcessRecipe(index)) return;
    }
}

void ZDECrafting::ProcessIngredient(Ingredient& ingredient, const ZDDraggableObject* draggable) {
    ingredient.gotit = true;
    if (ingredient.type == IngredientTintType::NoTint) return;
    Color tint = Kit::IsEmptyColor(ingredient.tint) ? Kit::White : ingredient.tint;
    if (draggable && ingredient.type == IngredientTintType::AutoTint)
        tint = ingredient.liquid ? GetLiquidColor(*draggable) : GetSolidColor(*draggable);
    Kit::Show(fillObject);
    Kit::Tint(fillObject, tint);
    EventIngredientComplete(ingredient.name);
}

bool ZDECrafting::ProcessRecipe(int index) {
    const Recipe& recipe = recipes[index];
    if (!std::ranges::all_of(recipe.ingredients, &Ingredient::gotit)) return false;
    ClearInventory();
    lastRecipe = index;
    canCraft = false;
    Kit::Show(recipe.result);
    TaggedRoutines::Run(*this, "effect", YEffect(recipe.effect));
    EventRecipeComplete(recipe.name);
    return true;
}

Routine ZDECrafting::YEffect(Effect effect) {
    co_await NextFrame();
    co_await NextFrame();
    Ref<SceneObject> shown = effect.go ? effect.go : globalEffect.go;
    Kit::Show(shown);
    Kit::PlaySoundAt(*this, effect.audio ? effect.audio : globalEffect.audio);
    Kit::EachBelow<ParticleSystem>(shown, Inactive::Skip, [](ParticleSystem& system) { StopPs(&system); });
}

Color ZDECrafting::GetSolidColor(const ZDDraggableObject& draggable) {
    Ref<ZDEFoodItem> food = draggable.Owner().Below<ZDEFoodItem>();
    if (!food) return Kit::White;
    return food->eatParticleColor.a == 0 ? Kit::WithAlpha(food->eatParticleColor, 1) : food->eatParticleColor;
}

Color ZDECrafting::GetLiquidColor(const ZDDraggableObject& draggable) {
    Ref<ZDELiquidItem> liquid = draggable.Owner().Below<ZDELiquidItem>();
    return liquid ? liquid->color : GetSolidColor(draggable);
}

// ---- over the pot

const ZDECrafting::Ingredient* ZDECrafting::Accepted(const ZDDraggableObject& draggable) const {
    Ref<ZDEFoodItem> food = draggable.Owner().Get<ZDEFoodItem>();
    bool isCrackedEgg = draggable.Owner().Get<ZDEEgg>() && (!food || food->currentState == 0);
    Ref<ZDELiquidItem> liquid = draggable.Owner().Below<ZDELiquidItem>();
    bool isEmpty = liquid && liquid->IsEmpty();
    return canCraft && !isCrackedEgg && !isEmpty ? IsValidIngredient(draggable) : nullptr;
}

void ZDECrafting::OnDraggableEnter(Object*, ZDDraggableObject* draggable, Vec2) { SetOwnPlay(*draggable, false); }

// A finger that has strayed comes back while the bottle still turns upright.
void ZDECrafting::OnDraggableHold(Object*, ZDDraggableObject* draggable, Vec2) {
    if (const Spinner* spinner = SpinnerOf(draggable); spinner && spinner->isPouring) draggable->NoteWork();
    if (SpinnerOf(draggable) || draggable->lockPosition) return;
    const Ingredient* ingredient = Accepted(*draggable);
    if (!ingredient || !ingredient->liquid) return;
    spinners.push_back({draggable});
    StopPs(psLiquid);
    draggable->NoteWork();
    TaggedRoutines::Run(*this, "", YPour(draggable, ingredient->tint, ingredient->psOffset));
}

void ZDECrafting::OnDraggableLeave(Object*, ZDDraggableObject* draggable, Vec2) {
    SetOwnPlay(*draggable, true);
    if (Spinner* spinner = SpinnerOf(draggable)) spinner->isPouring = false;
    if (ZDSharing::Instance().beforeSave) BeforeSave();
}

void ZDECrafting::OnDraggableDrop(Object*, ZDDraggableObject* draggable, Vec2) {
    const Ingredient* ingredient = Accepted(*draggable);
    if (ingredient && !ingredient->liquid && !ZDSharing::Instance().beforeSave)
        TaggedRoutines::Run(*this, "", YThrow(draggable));
}

void ZDECrafting::BeforeSave() {
    for (const Ref<ZDDraggableObject>& draggable : std::exchange(flying, {}))
        if (draggable) Land(*draggable);
    for (const Spinner& spinner : std::exchange(spinners, {}))
        if (spinner.draggable) spinner.draggable->Sprites()->SetLocalRotation(spinner.draggable->defaultRotation);
}

// ---- solid ingredients

Routine ZDECrafting::YThrow(Ref<ZDDraggableObject> draggable) {
    flying.push_back(draggable);
    draggable->Physics()->SetSimulated(false);
    StopPs(psLiquid);
    Vec2 oldpos = draggable->WorldPosition();
    for (float t : Kit::Blend(0.4f)) {
        draggable->SetWorldPosition(Kit::Lerp(oldpos, WorldPosition(), t) +
                                    Vec2{0, 0.5f * std::sin(std::numbers::pi_v<float> * t)});
        draggable->SetWorldRotation(180 * t);
        draggable->SetScale({1 - t, 1 - t});
        co_await NextFrame();
        if (!draggable || !Kit::Contains(flying, draggable)) co_return;  // a save has landed it
    }
    std::erase(flying, draggable);
    Land(*draggable);
}

void ZDECrafting::Land(ZDDraggableObject& draggable) {
    if (const Ingredient* ingredient = IsValidIngredient(draggable); ingredient && psLiquid)
        psLiquid->color = ingredient->tint;
    ReceiveIngredient(draggable.Owner().name, &draggable);
    throwingAc.Play(*this, throwingReceiveSound);
    throwingAc.SetPitch(0.25f);
    SetWorldRotation(0);
    if (psSolid) psSolid->Play();
    draggable.SetScale({1, 1});
    draggable.SetWorldRotation(0);
    draggable.DestroyMe();
}

// ---- liquid ingredients

ZDECrafting::Spinner* ZDECrafting::SpinnerOf(const ZDDraggableObject* draggable) {
    auto found = std::find_if(spinners.begin(), spinners.end(),
                              [&](const Spinner& each) { return each.draggable.Get() == draggable; });
    return draggable && found != spinners.end() ? &*found : nullptr;
}

// What is held in place by the pot never leaves its region, so the place where the finger would have it decides. A hand
// may sway, but what is lifted is let go at once: it may belong on a shelf above the pot.
bool ZDECrafting::KeepsPouring(ZDDraggableObject* draggable) {
    Spinner* spinner = SpinnerOf(draggable);
    if (!spinner || !spinner->isPouring) return false;
    const HoveringData* held = hovering->GetHoverData(draggable);
    Ref<Collider> region = hovering->Owner().Get<Collider>();
    if (!held || held->hoverTime == 0 || !region) return true;
    Box pot = region->Bounds(), own = draggable->Physics()->DraggableCollider()->Bounds();
    Vec2 away =
        Vec2(own.center - pot.center) + held->pointerPosition + draggable->pointerOffset - draggable->WorldPosition();
    Vec2 reach = pot.extents + own.extents + Vec3{0.3f, 0};
    return std::abs(away.x) <= reach.x && std::abs(away.y) <= reach.y;
}

Routine ZDECrafting::YPour(Ref<ZDDraggableObject> draggable, Color tint, Vec2 spout) {
    float towards = draggable->WorldPositionX() < WorldPositionX() ? 1 : -1;
    Ref<ZDSprites> sprites = draggable->Sprites();
    float oldrot = sprites->WorldRotation();
    if (psLiquid) {
        psLiquid->color = tint;
        psLiquid->velocity.x = towards * std::abs(psLiquid->velocity.x);
    }
    draggable->lockPosition = true;
    draggable->SetWorldPosition(WorldPosition() + snapLiquidTo - Vec2{towards * spout.y, 0});

    bool isIn = false;
    for (float time = 0; KeepsPouring(draggable);) {
        if (time >= 1 && !std::exchange(isIn, true)) {
            ReceiveIngredient(draggable->Owner().name, draggable);
            draggable->NoteUse();
            pouringAc.Loop(*this, pouringReceiveSound);
        }
        time += Clock::FrameTime * (isIn ? 1 : 1.2f);
        if (sprites) sprites->SetWorldRotation(Kit::LerpAngle(oldrot, -90 * towards, time));
        if (psLiquid && sprites && time > 0.7f && time <= 1.5f) {
            psLiquid->Place().SetWorldPosition({GetRotatedOffset(&sprites->Place(), spout), 0});
            psLiquid->Play();
        }
        co_await NextFrame();
    }
    StopPs(psLiquid);
    pouringAc.Stop();
    if (draggable) draggable->lockPosition = false;
    co_await YTurnBack(draggable);
}

Routine ZDECrafting::YTurnBack(Ref<ZDDraggableObject> draggable) {
    float oldrot = draggable ? draggable->Sprites()->WorldRotation() : 0;
    for (float t : Kit::Blend(1 / 2.6f)) {
        if (!SpinnerOf(draggable)) break;
        draggable->Sprites()->SetWorldRotation(Kit::LerpAngle(oldrot, 0, t));
        co_await NextFrame();
    }
    std::erase_if(spinners, [&](const Spinner& each) { return !each.draggable || each.draggable == draggable; });
}

Vec2 ZDECrafting::GetRotatedOffset(const Transform* transform, Vec2 offset) {
    return transform ? Vec2(transform->WorldRotation() * Vec3{offset, 0} + transform->WorldPosition()) : Vec2{};
}

bool ZDECrafting::Rotate(Transform* transform, float angle, float min, float max) {
    if (!transform) return false;
    float wanted = transform->WorldAngles().z + angle, limited = std::max(min, std::min(wanted, max));
    transform->SetWorldAngles({0, 0, limited});
    return limited != wanted;
}

void Describe(TypeBuilder<ZDECrafting::IngredientTintType>& type) {
    using enum ZDECrafting::IngredientTintType;
    type.Name("Game", "Zandrel.Extensions.ZDECrafting+IngredientTintType");
    type.Choice("AutoTint", AutoTint);
    type.Choice("Color", Color);
    type.Choice("NoTint", NoTint);
}
template struct Registered<ZDECrafting::IngredientTintType>;

void ZDECrafting::Effect::Describe(TypeBuilder<Effect>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECrafting+Effect");
    type.Field("go", &Effect::go);
    type.Field("audio", &Effect::audio);
    type.Field("length", &Effect::length);
}
template struct Registered<ZDECrafting::Effect>;

void ZDECrafting::Ingredient::Describe(TypeBuilder<Ingredient>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECrafting+Ingredient");
    type.Field("name", &Ingredient::name);
    type.Field("liquid", &Ingredient::liquid);
    type.Field("type", &Ingredient::type);
    type.Field("tint", &Ingredient::tint);
    type.Field("gotit", &Ingredient::gotit);
    type.Field("psOffset", &Ingredient::psOffset);
}
template struct Registered<ZDECrafting::Ingredient>;

void ZDECrafting::Recipe::Describe(TypeBuilder<Recipe>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECrafting+Recipe");
    type.Field("name", &Recipe::name);
    type.Field("result", &Recipe::result);
    type.Field("effect", &Recipe::effect);
    type.Field("ingredients", &Recipe::ingredients);
}
template struct Registered<ZDECrafting::Recipe>;

void ZDECrafting::Describe(TypeBuilder<ZDECrafting>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECrafting");
    type.Base<ZDBehaviour>();
    type.Field("throwingReceiveSound", &ZDECrafting::throwingReceiveSound);
    type.Field("pouringReceiveSound", &ZDECrafting::pouringReceiveSound);
    type.Field("canCraft", &ZDECrafting::canCraft);
    type.Field("fillObject", &ZDECrafting::fillObject);
    type.Field("snapLiquidTo", &ZDECrafting::snapLiquidTo);
    type.Field("solidParticleSystem", &ZDECrafting::solidParticleSystem);
    type.Field("liquidParticleSystem", &ZDECrafting::liquidParticleSystem);
    type.Field("globalEffect", &ZDECrafting::globalEffect);
    type.Field("hovering", &ZDECrafting::hovering);
    type.Field("recipes", &ZDECrafting::recipes);
    type.Event("OnIngredientReceive", &ZDECrafting::OnIngredientReceive);
    type.Event("OnRecipeComplete", &ZDECrafting::OnRecipeComplete);
    type.Method("IsEmptyInventory", &ZDECrafting::IsEmptyInventory);
    type.Method("ClearInventory", &ZDECrafting::ClearInventory);
    type.Method("ResetAll", &ZDECrafting::ResetAll);
    type.Method("ResetLastRecipe", &ZDECrafting::ResetLastRecipe);
    type.Method("ReceiveIngredient", &ZDECrafting::ReceiveIngredient);
    type.Method("Rotate", &ZDECrafting::Rotate);
}
template struct Registered<ZDECrafting>;
