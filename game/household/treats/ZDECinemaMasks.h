#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterController;
class ZDEFoodItem;

/// Food with a present: whoever eats it up wears it on the left hand.
class ZDECinemaMasks : public ZDBehaviour {
public:
    Ref<ZDDraggableObject> maskToPutOn;  // may wait inactive below the food

    void HandleConsumed(Object* sender);
    void HandleHoverDrag(Object* sender, ZDHovering* hover);

protected:
    void Start() override;

private:
    Ref<ZDEFoodItem> foodItem;
    Ref<ZDECharacterController> character;  // over whose mouth it was last

    static void Describe(TypeBuilder<ZDECinemaMasks>& type);
    friend TypeAccess;
};
