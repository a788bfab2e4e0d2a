#include "game/wizard/brewing/ZDCWizardTreeRoomCurseEffects.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/kit/Choices.h"
#include "game/kit/Sounds.h"
#include "game/wizard/brewing/FillStates.h"
#include "game/wizard/brewing/NamedThings.h"

constexpr float SecondsToDrink = 0.5f;
constexpr int HappyFace = 0, LaughingFace = 1, UncursedFace = 2;

void ZDCWizardTreeRoomCurseEffects::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardTreeRoomCurseEffects::ZDSharing_OnAfterLoad);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardTreeRoomCurseEffects::ZDSharing_OnBeforeSave);
    ZDSharing_OnAfterLoad();
}

void ZDCWizardTreeRoomCurseEffects::OnDestroyed() {
    for (CharacterStats& stats : characterList) Cure(stats);
}

void ZDCWizardTreeRoomCurseEffects::ZDSharing_OnAfterLoad() {
    for (const auto& bowl : FindNamedThings([](std::string_view text) { return text == cauldronString; })) {
        bowl->OnOverHoverEnter.AddOnce(this, &ZDCWizardTreeRoomCurseEffects::Bowl_OnOverHoverEnter);
        bowl->OnOverHoverHold.AddOnce(this, &ZDCWizardTreeRoomCurseEffects::Bowl_OnOverHoverHold);
        bowl->OnOverHoverExit.AddOnce(this, &ZDCWizardTreeRoomCurseEffects::Bowl_OnOverHoverExit);
    }
}

void ZDCWizardTreeRoomCurseEffects::ZDSharing_OnBeforeSave() {
    for (CharacterStats& stats : characterList) {
        if (!stats.character) continue;
        Cure(stats);
        stats.character->OnBecameInvisible.Remove(this, &ZDCWizardTreeRoomCurseEffects::Character_OnBecameInvisible);
        stats.character->onManualAddToMenu.Remove(this, &ZDCWizardTreeRoomCurseEffects::Character_onManualAddToMenu);
    }
    UnsubscribeAll();
}

// ---- drinking

ZDCWizardTreeRoomCurseEffects::Curses ZDCWizardTreeRoomCurseEffects::GetActiveCurse(const ZDDraggableObject& bowl) {
    std::string_view brew = FillStates::Shown(bowl);
    using enum Curses;
    for (Curses curse : {leaf_cauldron_brown, mushroom_cauldron, pitcher_cauldron, treeRoom_Bottle_FairyDust})
        if (brew == Kit::NameOfChoice(curse)) return curse;
    return none;
}

ZDCWizardTreeRoomCurseEffects::EffectDelay* ZDCWizardTreeRoomCurseEffects::GetEffectDelay(const Object* bowl) {
    for (EffectDelay& entry : effects)
        if (entry.zdo && entry.zdo.Get() == bowl) return &entry;
    return nullptr;
}

ZDCWizardTreeRoomCurseEffects::CharacterStats*
ZDCWizardTreeRoomCurseEffects::GetCharacterStats(const ZDECharacterController* character) {
    for (CharacterStats& stats : characterList)
        if (stats.character && stats.character.Get() == character) return &stats;
    return nullptr;
}

void ZDCWizardTreeRoomCurseEffects::Bowl_OnOverHoverEnter(Object* sender, ZDHovering* region) {
    auto* bowl = dynamic_cast<ZDDraggableObject*>(sender);
    Curses curse = bowl ? GetActiveCurse(*bowl) : Curses::none;
    if (curse == Curses::none) return;
    if (!GetEffectDelay(bowl)) effects.push_back({bowl, {}});
    EffectDelay& entry = *GetEffectDelay(bowl);
    StopRoutine(entry.delayRoutine);
    entry.delayRoutine = StartRoutine(Drink(bowl, curse, region));
}

void ZDCWizardTreeRoomCurseEffects::Bowl_OnOverHoverHold(Object* sender, ZDHovering*) {
    const EffectDelay* entry = GetEffectDelay(sender);
    if (entry && entry->delayRoutine) entry->zdo->NoteWork();
}

void ZDCWizardTreeRoomCurseEffects::Bowl_OnOverHoverExit(Object* sender, ZDHovering*) {
    if (EffectDelay* entry = GetEffectDelay(sender)) StopRoutine(std::exchange(entry->delayRoutine, {}));
}

Routine ZDCWizardTreeRoomCurseEffects::Drink(Ref<ZDDraggableObject> bowl, Curses effect, Ref<ZDHovering> region) {
    co_await Seconds(SecondsToDrink);
    if (!bowl) co_return;
    Kit::PlaySound(drinkSound);
    bowl->NoteUse();
    FillStates::Show(*bowl, {});
    Ref<ZDECharacterController> character =
        region ? region->Owner().Above<ZDECharacterController>(Inactive::Skip) : nullptr;
    if (!character) co_return;

    if (!GetCharacterStats(character)) characterList.push_back({Curses::none, character});
    CharacterStats& stats = *GetCharacterStats(character);
    Cure(stats);
    stats.curseEffect = effect;
    AddCurseEffect(stats);
    character->OnBecameInvisible.AddOnce(this, &ZDCWizardTreeRoomCurseEffects::Character_OnBecameInvisible);
    character->onManualAddToMenu.AddOnce(this, &ZDCWizardTreeRoomCurseEffects::Character_onManualAddToMenu);
    if (Ref<ZDHovering> mouth = character->socketData.mouth)
        mouth->OnDraggableHoldHover.AddOnce(this, &ZDCWizardTreeRoomCurseEffects::Mouth_OnDraggableHoldHover);
}

void ZDCWizardTreeRoomCurseEffects::AddCurseEffect(const CharacterStats& stats) {
    Ref<ZDEEmotions> face = stats.character->Owner().Below<ZDEEmotions>(Inactive::Include);
    switch (stats.curseEffect) {
    case Curses::pitcher_cauldron:
        if (face) face->UpdateFace(face->Shows(LaughingFace) ? HappyFace : LaughingFace);  // so it is seen to change
        break;
    case Curses::leaf_cauldron_brown: stats.character->ChangeHairColor(hairColor); break;
    case Curses::mushroom_cauldron:
        if (face) face->ChangeNoseSprite(cursedNose);
        break;
    case Curses::treeRoom_Bottle_FairyDust: stats.character->ChangeSkinColor(skinColor); break;
    case Curses::none: break;
    }
}

// ---- cures

// Whoever is cured already keeps the face that the child has given it since.
void ZDCWizardTreeRoomCurseEffects::Cure(CharacterStats& stats) {
    if (std::exchange(stats.curseEffect, Curses::none) != Curses::none) ResetCharacter(stats.character);
}

void ZDCWizardTreeRoomCurseEffects::ResetCharacter(ZDECharacterController* character) {
    if (!character) return;
    character->ChangeBackHairColor();
    character->ChangeSkinColorBack();
    if (Ref<ZDEEmotions> face = character->Owner().Below<ZDEEmotions>(Inactive::Include)) {
        face->UpdateFace(UncursedFace);
        face->ChangeNoseSpriteBack();
    }
}

void ZDCWizardTreeRoomCurseEffects::Character_OnBecameInvisible(Object* sender) {
    if (CharacterStats* stats = GetCharacterStats(dynamic_cast<ZDECharacterController*>(sender))) Cure(*stats);
}

void ZDCWizardTreeRoomCurseEffects::Character_onManualAddToMenu(Object* sender) { Character_OnBecameInvisible(sender); }

// A hover region does not name itself in its events, but the bottle knows which one it has just entered.
void ZDCWizardTreeRoomCurseEffects::Mouth_OnDraggableHoldHover(Object*, ZDDraggableObject* draggable, Vec2) {
    bool isFairyDust = ZDEDataHolder::IsNamed(draggable, Kit::NameOfChoice(Curses::treeRoom_Bottle_FairyDust));
    if (!isFairyDust || !ZDEDataHolder::FlagOf(draggable) || !draggable->currentSensitive) return;
    if (draggable->TimeHoverSocket() < SecondsToDrink) return;
    auto character = draggable->currentSensitive->Owner().Above<ZDECharacterController>(Inactive::Skip);
    CharacterStats* stats = GetCharacterStats(character);
    if (!stats) return;
    Kit::PlaySound(drinkSound);
    if (auto emptying = draggable->Owner().Get<ZDEObjectAnimation>()) emptying->PlayTheAnimation();
    draggable->Owner().Get<ZDEDataHolder>()->bools = false;
    draggable->NoteUse();
    Cure(*stats);
}

void ZDCWizardTreeRoomCurseEffects::UnsubscribeAll() {
    for (const CharacterStats& stats : characterList)
        if (Ref<ZDHovering> mouth = stats.character ? stats.character->socketData.mouth : nullptr)
            mouth->OnDraggableHoldHover.Remove(this, &ZDCWizardTreeRoomCurseEffects::Mouth_OnDraggableHoldHover);
}

void Describe(TypeBuilder<ZDCWizardTreeRoomCurseEffects::Curses>& type) {
    using enum ZDCWizardTreeRoomCurseEffects::Curses;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomCurseEffects+Curses");
    type.Choice("pitcher_cauldron", pitcher_cauldron);
    type.Choice("leaf_cauldron_brown", leaf_cauldron_brown);
    type.Choice("mushroom_cauldron", mushroom_cauldron);
    type.Choice("treeRoom_Bottle_FairyDust", treeRoom_Bottle_FairyDust);
    type.Choice("none", none);
}
template struct Registered<ZDCWizardTreeRoomCurseEffects::Curses>;

void ZDCWizardTreeRoomCurseEffects::Describe(TypeBuilder<ZDCWizardTreeRoomCurseEffects>& type) {
    using Self = ZDCWizardTreeRoomCurseEffects;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomCurseEffects");
    type.Base<Component>();
    type.Field("bowl1", &Self::bowl1);
    type.Field("bowl2", &Self::bowl2);
    type.Field("cursedNose", &Self::cursedNose);
    type.Field("drinkSound", &Self::drinkSound);
}
template struct Registered<ZDCWizardTreeRoomCurseEffects>;
