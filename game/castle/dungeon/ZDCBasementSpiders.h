#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

/// The legs and the voice of a spider: while it walks, its two pictures take turns.
class ZDCBasementSpiders : public Component {
public:
    Ref<SceneObject> spider1, spider2;  // it rests on the second
    Ref<AudioClip> spiderHissAC;

    void Moves();  // harmless while it walks
    void StopMoves();

protected:
    void Start() override;

private:
    RoutineHandle spiderAnimation;
    bool isMoving = false;
    Kit::Voice audioController;

    void ShowFirst(bool first);
    Routine YWalk();

    static void Describe(TypeBuilder<ZDCBasementSpiders>& type);
    friend TypeAccess;
};
