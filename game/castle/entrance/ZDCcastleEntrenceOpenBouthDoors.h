#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"

/// A bell pull: a press opens both gates at once.
class ZDCcastleEntrenceOpenBouthDoors : public ZDInteractive {
public:
    RSceneObject woodGate, metalGate;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCcastleEntrenceOpenBouthDoors>& type);
    friend TypeAccess;
};
