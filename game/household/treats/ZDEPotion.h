#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterController;
class ZDEFoodItem;
class ZDEInstantiateParticleSystem;

/// A bottle whose last sip turns the drinker into something else for two minutes: into the draggable that waits,
/// inactive, as the bottle's second child. No save holds a transformed doll. The bottle is a food item that does not
/// leave by itself: it stays, unseen, to count the time.
class ZDEPotion : public ZDBehaviour {
public:
    Ref<ZDEInstantiateParticleSystem> particle;  // the burst of both changes
    bool isOnAir = false;                        // stored only

    void HandleConsumed(Object* sender);
    void HandleBeforeSave();
    void TransformCharacter(Object* sender);
    void ReEnableCharacter();
    void FixReEnableCharacter();  // ends the spell early, unless a socket holds the doll
    void HideShowPotion(bool status);
    void StopFall();

protected:
    void Start() override;

private:
    Ref<ZDEFoodItem> potion;
    Ref<ZDDraggableObject> bottle, objectToSpawn;
    Ref<ZDECharacterController> hiddenCharacter;

    void FindTransformedObject();
    void BurstAt(Vec2 place);
    void TakeTransformedObjectBack();
    Routine ReEnableCharacterWithTimer();

    static void Describe(TypeBuilder<ZDEPotion>& type);
    friend TypeAccess;
};
