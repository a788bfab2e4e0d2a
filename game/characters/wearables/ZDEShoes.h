#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/characters/CharacterTypes.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/objects/ZDInteractive.h"

class ZDECharacterController;
class ZDECharacterMannequin;

/// A pair of shoes: one draggable with a picture for each foot. Loose they stand side by side; worn, the pose
/// data or the mannequin places them. On a doll no finger can take them: they come off for another pair.
/// Their fades paint them white, so they cannot be tinted.
class ZDEShoes : public ZDInteractive {
public:
    struct ShoesStates {
        Ref<SpriteRenderer> LeftRenderer, RightRenderer;

        void DragSetup() const;    // side by side
        void NormalSetup() const;  // toes apart
        void SleepSetup() const;
        bool IsDragSetup() const;

        static void Describe(TypeBuilder<ShoesStates>& type);
    };

    Delegate OnEquip, OnUnequip;
    ShoesStates shoesStates;
    bool behindClothing = false;

    Ref<ZDECharacterController> Character() const { return character; }
    Ref<ZDECharacterMannequin> Mannequin() const { return mannequin; }
    virtual float HeightBelowPicture() const { return 0; }  // from the ground to the lower edge of their picture

    void UpdateColliders();
    void StartFadeIn();
    void StartFadeOut();
    void ResetAll(bool fade);  // ends the preview
    void ToCharacterState();   // places the feet for the wearer's posture
    void AddToSocket(Object* sender, ZDSocket* feet);
    static void HandleMannequins(ZDEShoes* shoes, bool equip);
    void HandleOnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleOnStateChangedCharacter(CharState state);
    void ActAsPreview(ZDSocket* feet, bool active);

protected:
    void Wake() override;
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* feet) override;
    void OnOverSocketExit(Object* sender, ZDSocket* feet) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* feet) override;

private:
    Ref<ZDEShoes> tempShoes;                // the preview
    Previews::Renderers originalRenderers;  // of the worn pair that it hides
    Ref<ZDECharacterController> character;
    Ref<ZDECharacterMannequin> mannequin;
    Ref<ZDSocket> socket;  // that they are worn in
    RoutineHandle fadein, fadeout;
    bool isPale = false;

    void StopFades();
    void StandOnSurfaceBelow();
    Routine IE_ActivatePreview();
    Routine YFadeIn();
    Routine YFadeOut();

    static void Describe(TypeBuilder<ZDEShoes>& type);
    friend TypeAccess;
};
