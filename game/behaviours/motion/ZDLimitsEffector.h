#pragma once
#include "engine/physics/ContactReceiver.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Brakes the sideways flight of whatever is in its trigger, as a net does.
class ZDLimitsEffector : public Component, public ContactReceiver {
public:
    void TriggerBegan(Collider& own, Collider& other) override;
    void TriggerStays(Collider& own, Collider& other) override;

private:
    static void Describe(TypeBuilder<ZDLimitsEffector>& type);
    friend TypeAccess;
};
