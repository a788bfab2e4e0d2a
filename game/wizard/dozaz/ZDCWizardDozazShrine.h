#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/physics/ColliderLock.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// A shrine that rises while any of its holes holds a gem. A Dozaz on its raised platform takes the colours of the
/// gems, one hole for each of its three parts; a part whose hole is empty has its own colour.
class ZDCWizardDozazShrine : public ZDBehaviour {
public:
    std::vector<Ref<ZDSocket>> gemHoles;    // each on or below a sprite that shows its gem's colour
    std::vector<Ref<Sprite>> stageSprites;  // from lowered to raised
    Ref<SpriteRenderer> stageSr;
    Ref<ZDSocket> dozazArea;
    Ref<SpriteRenderer> bigPinkGlow;
    Ref<AudioClip> changeColorSound, moveUpSound, moveDownSound;

protected:
    void Start() override;

private:
    struct Dye {
        Ref<SpriteRenderer> part;
        Color from, to;
    };

    std::vector<ColliderLock> bc2dList;
    int index = 0;  // of the stage shown
    bool isMoving = false, isRising = false;
    RoutineHandle moving, dyeing, glowing;

    void HandleDozazReceived(Object* sender, ZDDraggableObject* dozaz);
    void HandleReceivedGem(Object* sender, ZDDraggableObject* gem);
    void HandleRemovedGem(Object* sender, ZDDraggableObject* gem);
    void BeginFading();
    void DisableEverything(bool doDisable);
    void Move(bool up);
    Routine BeginMoveShrine(bool up);
    Routine MoveShrine(bool up);
    Routine ChangeColors();
    Routine FadeGlow();
    void FinishShow();

    bool IsRaised() const;
    bool HasGem() const;
    int LastStage() const;
    void ShowStage(int stage);
    void ShowGlow(float alpha);
    std::vector<Dye> Dyes() const;

    static void Describe(TypeBuilder<ZDCWizardDozazShrine>& type);
    friend TypeAccess;
};
