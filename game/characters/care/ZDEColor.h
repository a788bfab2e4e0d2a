#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDHoverTag.h"
#include "game/kit/Lingering.h"

/// A lipstick or a hair dye: colours the doll over whose hover region it is held.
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

private:
    Kit::Lingering lingering;

    void Paint(ZDHovering* hover);

    static void Describe(TypeBuilder<ZDEColor>& type);
    friend TypeAccess;
};
