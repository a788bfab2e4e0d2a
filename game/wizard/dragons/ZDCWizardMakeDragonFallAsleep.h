#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDCWizardGardenDragon;
class ZDDraggableObject;

/// The garden dragon's mouth: food that is eaten up there sends it to sleep, if it is red, yellow or
/// orange by its name or its picture.
class ZDCWizardMakeDragonFallAsleep : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDCWizardGardenDragon> dragon;

    void Hovering_OnDraggableEnterRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleFoodLeft(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void TempDraggable_OnDestroyEvent(Object* sender);

    static void Describe(TypeBuilder<ZDCWizardMakeDragonFallAsleep>& type);
    friend TypeAccess;
};
