#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

/// A knight who raises his trumpet for a fanfare. A second tap cuts it short.
class ZDCBallRoomKnight : public Component {
public:
    Ref<SceneObject> trompetUp, trompetDown;
    Ref<AudioClip> trompetSound;

protected:
    void Start() override;

private:
    RoutineHandle fanfare;
    Kit::Voice ac{Kit::Voice::Heard::Everywhere};
    bool isUp = false;

    void KnightClick_OnPointerDown(Object* sender, Vec2 position);
    void IsUp();  // does the next thing: up, or down
    Routine Moveup();
    void MoveDown();

    static void Describe(TypeBuilder<ZDCBallRoomKnight>& type);
    friend TypeAccess;
};
