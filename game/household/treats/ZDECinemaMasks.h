#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Food with a present: whoever eats it up wears it on the left hand.
class ZDECinemaMasks : public ZDBehaviour {
public:
    Ref<ZDDraggableObject> maskToPutOn;  // waits inactive below the food: see Filling.h

    void HandleConsumed(Object* sender);

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDECinemaMasks>& type);
    friend TypeAccess;
};
