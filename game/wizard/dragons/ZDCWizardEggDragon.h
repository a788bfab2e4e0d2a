#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDDraggableObject;
class ZDHovering;

/// The baby dragon. It blinks and wags by itself, shakes all over at a tap, and grows a step for each food eaten up and
/// each bottle emptied at its mouth. Three steps make it fully grown.
class ZDCWizardEggDragon : public ZDBehaviour {
public:
    static constexpr float NewbornSize = 0.7f;

    Ref<SceneObject> head, leftWing, rightWing, tail;  // unturned at rest
    Ref<SpriteRenderer> midEyesSr, closedEyesSr;
    Ref<ZDHovering> mouthSocket;
    float growIndex = NewbornSize;  // its scale
    bool isFullyGrown = false;

    void SetInShell(bool inShell);  // there it can be neither tapped nor fed
    void DragonAppeared();          // starts the idle motions anew
    void ResetDragon();
    void Grow();
    void EnableBc2d();
    void TailAnimation();
    void WingsAnimation();

protected:
    void Start() override;

private:
    Kit::TapLock busy, bodyInShell, mouthInShell;

    void Rest();
    void WagTail(float seconds);
    void FlapWings(float seconds);
    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleFoodEnterOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleFoodExitOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleFoodConsumed(Object* sender);
    void HandleBottleConsumed();
    Routine Blink();

    static void Describe(TypeBuilder<ZDCWizardEggDragon>& type);
    friend TypeAccess;
};
