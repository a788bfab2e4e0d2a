#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Tells that its object is being destroyed.
class DestroyNotifyComponent : public Component {
public:
    Event<> Destroyed;

protected:
    void OnDestroyed() override { Destroyed.Raise(); }

private:
    static void Describe(TypeBuilder<DestroyNotifyComponent>& type);
    friend TypeAccess;
};
