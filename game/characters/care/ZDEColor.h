#pragma once
#include "engine/core/math/Color.h"
#include "game/characters/care/Lingering.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDHoverTag.h"

/// A lipstick or a hair dye: colours the doll whose hover region it enters.
class ZDEColor : public ZDInteractive {
public:
    enum class Component : int32_t { Lipstick, Hair };

    Component component = Component::Lipstick;
    Vec2 HitPoint{};  // stored only
    Color color;
    ZDHoverTag socket;
    Ref<AudioClip> sound;

protected:
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;

private:
    Lingering lingering;

    void Paint(ZDHovering* hover);

    static void Describe(TypeBuilder<ZDEColor>& type);
    friend TypeAccess;
};
