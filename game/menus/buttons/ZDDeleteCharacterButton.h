#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/core/Engine.h"

/// Opens the shelf on the group in which a dropped doll is gone for good.
class ZDDeleteCharacterButton : public Component, public IPointerClick {
public:
    void PointerClick(const PointerEvent& event) override;

private:
    static void Describe(TypeBuilder<ZDDeleteCharacterButton>& type);
    friend TypeAccess;
};
