#pragma once
#include "engine/core/Event.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Tells that something joyful has happened: a gift, a solved puzzle, a won game. A heart flies from there to the
/// counter. Code calls `Celebrate`; in content, put this on the prop and call its method `Celebrate`.
class Joys : public Component {
public:
    static inline Event<Vec2> OnJoy;

    static void Celebrate(Vec2 worldPosition) { OnJoy.Raise(worldPosition); }

private:
    void CelebrateHere();

    static void Describe(TypeBuilder<Joys>& type);
    friend TypeAccess;
};
