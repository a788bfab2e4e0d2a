#pragma once
#include <string_view>
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/core/identifiers/RSceneObject.h"

class ZDDraggableObject;
class ZDECharacterController;
class ZDHovering;

/// Lets dolls drink from the cauldron's bowls, anywhere in the scene. Each brew changes one thing in a doll's look,
/// until another brew, fairy dust, the shelf or a save takes it back: no doll is ever stored with a curse.
class ZDCWizardTreeRoomCurseEffects : public Component {
public:
    enum class Curses : int32_t {
        pitcher_cauldron,
        leaf_cauldron_brown,
        mushroom_cauldron,
        treeRoom_Bottle_FairyDust,
        none
    };
    static constexpr std::string_view cauldronString = "bowl_cauldron";
    static constexpr Color skinColor{255, 255, 255, 0}, hairColor{255, 0, 255, 255};

    RSceneObject bowl1, bowl2;  // stored only: bowls are found by their text
    Ref<Sprite> cursedNose;
    Ref<AudioClip> drinkSound;

    static Curses GetActiveCurse(const ZDDraggableObject& bowl);
    static void ResetCharacter(ZDECharacterController* character);  // undoes all four curses
    void UnsubscribeAll();                                          // fairy dust cures nobody until the next drink

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    struct EffectDelay {
        Ref<ZDDraggableObject> zdo;
        RoutineHandle delayRoutine;
    };
    struct CharacterStats {
        Curses curseEffect = Curses::none;
        Ref<ZDECharacterController> character;
    };
    std::vector<EffectDelay> effects;
    std::vector<CharacterStats> characterList;  // all who have drunk, cured or not

    void ZDSharing_OnAfterLoad();
    void ZDSharing_OnBeforeSave();
    void Bowl_OnOverHoverEnter(Object* sender, ZDHovering* region);
    void Bowl_OnOverHoverHold(Object* sender, ZDHovering* region);
    void Bowl_OnOverHoverExit(Object* sender, ZDHovering* region);
    void Character_OnBecameInvisible(Object* sender);
    void Character_onManualAddToMenu(Object* sender);
    void Mouth_OnDraggableHoldHover(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    EffectDelay* GetEffectDelay(const Object* bowl);
    CharacterStats* GetCharacterStats(const ZDECharacterController* character);
    Routine Drink(Ref<ZDDraggableObject> bowl, Curses effect, Ref<ZDHovering> region);
    void AddCurseEffect(const CharacterStats& stats);
    void Cure(CharacterStats& stats);

    static void Describe(TypeBuilder<ZDCWizardTreeRoomCurseEffects>& type);
    friend TypeAccess;
};
