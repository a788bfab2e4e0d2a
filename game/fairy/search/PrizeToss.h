#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// Lets what the spawner on its object hands out hop to the left and the right in turn, so that no prize hides another.
class PrizeToss : public ZDBehaviour {
protected:
    void Start() override;

private:
    int tosses = 0;

    void Toss(Object* sender, ZDDraggableObject* prize);

    static void Describe(TypeBuilder<PrizeToss>& type);
    friend TypeAccess;
};
