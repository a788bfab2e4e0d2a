#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// Brews what is dropped or poured into it, and fills bowls that are held over it with the last brew. Three gem
/// ingredients, in any order, make it give up its key. It knows things by the text of their `ZDEDataHolder`.
class ZDCWizardTreeRoomCauldron : public Component {
public:
    enum class RecipeNames : int32_t {
        pitcher_cauldron,
        leaf_cauldron_brown,
        mushroom_cauldron,
        treeRoom_Bottle_FairyDust,
        leaf_cauldron_green,
        rose_cauldron,
        crystal_cauldron
    };
    struct ReceiptItems {
        Ref<SpriteRenderer> effectSprite;  // shown while this is the brew
        RecipeNames recipeName{};
        bool accepted = false;
        Color particleColor;
        Ref<SceneObject> mark;  // shown while it is `accepted`: tells a child which gems are in already

        static void Describe(TypeBuilder<ReceiptItems>& type);
    };
    static constexpr std::string_view bowlCauldron = "bowl_cauldron";

    std::vector<ReceiptItems> recipes;
    Ref<ZDSocket> cauldronSocket;
    std::string lastRecipe;
    Ref<ZDEInstantiateParticleSystem> psInst, smokeCauldron;
    Ref<ZDSocket> gemstoneKeySocket;
    Ref<AudioClip> dropCauldronSound, pourWater;
    Ref<SceneObject> keyMark;  // shown while the key can be won

    bool CheckIfCorrectRecipe(const ZDDraggableObject* draggable) { return GetRecipe(draggable); }
    ReceiptItems* GetRecipe(const ZDDraggableObject* draggable);
    static bool isGemStoneRecipe(const ZDDraggableObject* draggable);
    bool IsGemstoneDone() const;
    bool canSpawnGemstoneKey() const;  // it is back in its socket
    void DisableAllRecipe();
    void ResetGemstone();

protected:
    void Start() override;

private:
    struct BowlRoutine {
        Ref<ZDDraggableObject> zdo;
        RoutineHandle fillRoutine;
    };
    Kit::Voice ac{Kit::Voice::Heard::Everywhere};
    std::vector<BowlRoutine> bowlRoutines;

    void CauldronSocket_OnReceivedObject(Object* socket, ZDDraggableObject* draggable);
    void CauldronSocket_OnDraggableEnterOverMe(Object* socket, ZDDraggableObject* draggable, Vec2 position);
    void CauldronSocket_OnDraggableHoldOverMe(Object* socket, ZDDraggableObject* draggable, Vec2 position);
    void CauldronSocket_OnDraggableExitOverMe(Object* socket, ZDDraggableObject* draggable, Vec2 position);
    void GemstoneKeySocket_OnRemovedObject(Object* socket, ZDDraggableObject* key);
    void GemstoneKeySocket_OnReceivedObject(Object* socket, ZDDraggableObject* key);
    void ZDSharing_OnBeforeSave();
    BowlRoutine* GetBowl(const ZDDraggableObject* draggable);
    Routine PitcherDelay(Ref<ZDDraggableObject> pitcher);
    Routine BowlDelay(Ref<ZDDraggableObject> bowl);
    void Brew(ReceiptItems& recipe);
    void Splash();
    void ReleaseKey();
    void ShowMarks();

    static void Describe(TypeBuilder<ZDCWizardTreeRoomCauldron>& type);
    friend TypeAccess;
};
