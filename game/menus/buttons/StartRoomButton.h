#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/core/Engine.h"

/// Leads back to the location's title.
class StartRoomButton : public Component, public IPointerClick {
public:
    void PointerClick(const PointerEvent& event) override;

private:
    static void Describe(TypeBuilder<StartRoomButton>& type);
    friend TypeAccess;
};
