#include "game/wizard/brewing/ZDCWizardTreeRoomCauldron.h"
#include <algorithm>
#include "engine/animation/AnimationName.h"
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Children.h"
#include "game/kit/Choices.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"
#include "game/wizard/brewing/FillStates.h"

static const ContentName<ZDCWizardTreeRoomCauldron> PitcherLevel("stateLevel", NameOf::MachineVariable),
    PitcherPours("OnPour", NameOf::MachineEvent), BowlIsFilled("OnFilled", NameOf::MachineEvent),
    BrewBowl(std::string(ZDCWizardTreeRoomCauldron::bowlCauldron), ZDEDataHolder::Holds);

namespace {
using CauldronRecipe = ZDCWizardTreeRoomCauldron::RecipeNames;

constexpr CauldronRecipe CauldronGems[] = {CauldronRecipe::leaf_cauldron_green, CauldronRecipe::rose_cauldron,
                                           CauldronRecipe::crystal_cauldron};
constexpr Vec3 CauldronKeyHidden{0, 100, 0}, CauldronKeyShown{0, 0.7f, 0};
constexpr float SecondsForEachLevel = 0.5f, SecondsToFillBowl = 0.5f;

bool IsIngredient(const ZDDraggableObject* thing, CauldronRecipe recipe) {
    return ZDEDataHolder::IsNamed(thing, Kit::NameOfChoice(recipe));
}
}

void ZDCWizardTreeRoomCauldron::Start() {
    using Self = ZDCWizardTreeRoomCauldron;
    cauldronSocket->OnReceivedObject.Add(this, &Self::CauldronSocket_OnReceivedObject);
    cauldronSocket->OnDraggableEnterOverMe.Add(this, &Self::CauldronSocket_OnDraggableEnterOverMe);
    cauldronSocket->OnDraggableHoldOverMe.Add(this, &Self::CauldronSocket_OnDraggableHoldOverMe);
    cauldronSocket->OnDraggableExitOverMe.Add(this, &Self::CauldronSocket_OnDraggableExitOverMe);
    // Always, not only after a release: the key may have been out when the room was saved.
    gemstoneKeySocket->OnReceivedObject.Add(this, &Self::GemstoneKeySocket_OnReceivedObject);
    gemstoneKeySocket->OnRemovedObject.Add(this, &Self::GemstoneKeySocket_OnRemovedObject);
    ZDSharing::Instance().onBeforeSave.Add(this, &Self::ZDSharing_OnBeforeSave);
    ShowMarks();
}

void ZDCWizardTreeRoomCauldron::ZDSharing_OnBeforeSave() {
    StopRoutines();
    ac.Stop();
    bowlRoutines.clear();
}

// ---- brewing

ZDCWizardTreeRoomCauldron::ReceiptItems* ZDCWizardTreeRoomCauldron::GetRecipe(const ZDDraggableObject* draggable) {
    for (ReceiptItems& recipe : recipes)
        if (IsIngredient(draggable, recipe.recipeName)) return &recipe;
    return nullptr;
}

void ZDCWizardTreeRoomCauldron::CauldronSocket_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    bool isEmptyBottle =
        IsIngredient(draggable, RecipeNames::treeRoom_Bottle_FairyDust) && !ZDEDataHolder::FlagOf(draggable);
    if (!CheckIfCorrectRecipe(draggable) || IsIngredient(draggable, RecipeNames::pitcher_cauldron) || isEmptyBottle)
        return cauldronSocket->DiscardAll();

    if (!isGemStoneRecipe(draggable)) {
        Brew(*GetRecipe(draggable));
    } else if (canSpawnGemstoneKey()) {
        GetRecipe(draggable)->accepted = true;
        if (IsGemstoneDone()) ReleaseKey();
    }
    ShowMarks();
    Splash();
    draggable->DestroyMe();
}

void ZDCWizardTreeRoomCauldron::Brew(ReceiptItems& recipe) {
    DisableAllRecipe();
    if (recipe.effectSprite) Kit::Show(&recipe.effectSprite->Owner());
    recipe.accepted = true;
    lastRecipe = Kit::NameOfChoice(recipe.recipeName);
    if (psInst) Kit::TintEffects(&psInst->Owner(), recipe.particleColor);
    Kit::RestartEffect(smokeCauldron);
}

void ZDCWizardTreeRoomCauldron::Splash() {
    Kit::PlaySound(dropCauldronSound);
    Kit::RestartEffect(psInst);
}

void ZDCWizardTreeRoomCauldron::DisableAllRecipe() {
    for (const ReceiptItems& recipe : recipes)
        if (recipe.effectSprite) Kit::Hide(&recipe.effectSprite->Owner());
}

void ZDCWizardTreeRoomCauldron::ShowMarks() {
    for (const ReceiptItems& recipe : recipes) Kit::Show(recipe.mark, recipe.accepted);
    Kit::Show(keyMark, canSpawnGemstoneKey());
}

// ---- the key

bool ZDCWizardTreeRoomCauldron::isGemStoneRecipe(const ZDDraggableObject* draggable) {
    return std::ranges::any_of(CauldronGems, [&](RecipeNames gem) { return IsIngredient(draggable, gem); });
}

bool ZDCWizardTreeRoomCauldron::IsGemstoneDone() const {
    return std::ranges::all_of(CauldronGems, [&](RecipeNames gem) {
        return std::ranges::any_of(recipes, [&](const auto& each) { return each.accepted && each.recipeName == gem; });
    });
}

bool ZDCWizardTreeRoomCauldron::canSpawnGemstoneKey() const {
    return gemstoneKeySocket && gemstoneKeySocket->Count() > 0;
}

void ZDCWizardTreeRoomCauldron::ResetGemstone() {
    for (ReceiptItems& recipe : recipes)
        if (std::ranges::count(CauldronGems, recipe.recipeName)) recipe.accepted = false;
}

void ZDCWizardTreeRoomCauldron::ReleaseKey() {
    gemstoneKeySocket->Place().SetPosition(CauldronKeyShown);
    Joys::Celebrate(gemstoneKeySocket->WorldPosition());
    gemstoneKeySocket->DiscardAll();
    gemstoneKeySocket->SetCollider(false);
}

void ZDCWizardTreeRoomCauldron::GemstoneKeySocket_OnRemovedObject(Object*, ZDDraggableObject*) {
    ResetGemstone();
    gemstoneKeySocket->Place().SetPosition(CauldronKeyHidden);
    ShowMarks();
}

void ZDCWizardTreeRoomCauldron::GemstoneKeySocket_OnReceivedObject(Object*, ZDDraggableObject*) { ShowMarks(); }

// ---- pitchers and bowls

ZDCWizardTreeRoomCauldron::BowlRoutine* ZDCWizardTreeRoomCauldron::GetBowl(const ZDDraggableObject* draggable) {
    for (BowlRoutine& entry : bowlRoutines)
        if (entry.zdo && entry.zdo.Get() == draggable) return &entry;
    return nullptr;
}

void ZDCWizardTreeRoomCauldron::CauldronSocket_OnDraggableEnterOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    if (IsIngredient(draggable, RecipeNames::pitcher_cauldron) && ZDEDataHolder::FlagOf(draggable))
        StartRoutine(PitcherDelay(draggable));
    if (lastRecipe.empty() || !ZDEDataHolder::IsNamed(draggable, bowlCauldron)) return;
    if (!GetBowl(draggable)) bowlRoutines.push_back({draggable, {}});
    GetBowl(draggable)->fillRoutine = StartRoutine(BowlDelay(draggable));
}

void ZDCWizardTreeRoomCauldron::CauldronSocket_OnDraggableHoldOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    const BowlRoutine* entry = GetBowl(draggable);
    if (entry && entry->fillRoutine) draggable->NoteWork(SecondsToFillBowl + 0.1f);
}

// A pour goes on after the pitcher has left; only its sound ends.
void ZDCWizardTreeRoomCauldron::CauldronSocket_OnDraggableExitOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    ac.Stop();
    if (BowlRoutine* entry = GetBowl(draggable)) StopRoutine(std::exchange(entry->fillRoutine, {}));
}

Routine ZDCWizardTreeRoomCauldron::PitcherDelay(Ref<ZDDraggableObject> pitcher) {
    Ref<StateMachine> machine = pitcher->Owner().Get<StateMachine>();
    int level = machine ? machine->Get<int>(PitcherLevel) : 0;
    Kit::SendToMachine(&pitcher->Owner(), PitcherPours);
    ac.Loop(*this, pourWater);
    while (--level >= 1) {
        co_await Seconds(SecondsForEachLevel);
        if (!pitcher) break;
        machine->Set(PitcherLevel, level);
        if (Transform* states = FillStates::Find(*pitcher)) Kit::Hide(Kit::ChildAt(states->Owner(), level));
    }
    ac.Stop();
    ReceiptItems* recipe = GetRecipe(pitcher);
    if (!recipe) co_return;
    pitcher->Owner().Get<ZDEDataHolder>()->bools = false;
    Brew(*recipe);
    Splash();
}

Routine ZDCWizardTreeRoomCauldron::BowlDelay(Ref<ZDDraggableObject> bowl) {
    co_await Seconds(SecondsToFillBowl);
    if (!bowl) co_return;
    FillStates::Show(*bowl, lastRecipe);
    Kit::SendToMachine(&bowl->Owner(), BowlIsFilled);
}

void Describe(TypeBuilder<ZDCWizardTreeRoomCauldron::RecipeNames>& type) {
    using enum ZDCWizardTreeRoomCauldron::RecipeNames;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomCauldron+RecipeNames");
    type.Choice("pitcher_cauldron", pitcher_cauldron);
    type.Choice("leaf_cauldron_brown", leaf_cauldron_brown);
    type.Choice("mushroom_cauldron", mushroom_cauldron);
    type.Choice("treeRoom_Bottle_FairyDust", treeRoom_Bottle_FairyDust);
    type.Choice("leaf_cauldron_green", leaf_cauldron_green);
    type.Choice("rose_cauldron", rose_cauldron);
    type.Choice("crystal_cauldron", crystal_cauldron);
}
template struct Registered<ZDCWizardTreeRoomCauldron::RecipeNames>;

void ZDCWizardTreeRoomCauldron::ReceiptItems::Describe(TypeBuilder<ReceiptItems>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomCauldron+ReceiptItems");
    type.Field("effectSprite", &ReceiptItems::effectSprite);
    type.Field("recipeName", &ReceiptItems::recipeName);
    type.Field("accepted", &ReceiptItems::accepted);
    type.Field("particleColor", &ReceiptItems::particleColor);
    type.Field("mark", &ReceiptItems::mark);
}
template struct Registered<ZDCWizardTreeRoomCauldron::ReceiptItems>;

void ZDCWizardTreeRoomCauldron::Describe(TypeBuilder<ZDCWizardTreeRoomCauldron>& type) {
    using Self = ZDCWizardTreeRoomCauldron;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomCauldron");
    type.Base<Component>();
    type.Field("recipes", &Self::recipes);
    type.Field("cauldronSocket", &Self::cauldronSocket);
    type.Field("lastRecipe", &Self::lastRecipe);
    type.Field("psInst", &Self::psInst);
    type.Field("smokeCauldron", &Self::smokeCauldron);
    type.WorkedOut("canSpawnGemstoneKey", &Self::canSpawnGemstoneKey);
    type.Field("gemstoneKeySocket", &Self::gemstoneKeySocket);
    type.Field("dropCauldronSound", &Self::dropCauldronSound);
    type.Field("pourWater", &Self::pourWater);
    type.Field("keyMark", &Self::keyMark);
}
template struct Registered<ZDCWizardTreeRoomCauldron>;
