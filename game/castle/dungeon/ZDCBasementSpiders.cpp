#include "game/castle/dungeon/ZDCBasementSpiders.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"

void ZDCBasementSpiders::Start() {
    if (!isMoving) ShowFirst(false);  // its spider may have started first
}

void ZDCBasementSpiders::Moves() {
    if (isMoving) return;
    isMoving = true;
    audioController.Play(*this, spiderHissAC);
    spiderAnimation = StartRoutine(YWalk());
}

void ZDCBasementSpiders::StopMoves() {
    ShowFirst(false);
    audioController.Stop();
    StopRoutine(spiderAnimation);
    isMoving = false;
}

void ZDCBasementSpiders::ShowFirst(bool first) {
    Kit::Show(spider1, first);
    Kit::Show(spider2, !first);
}

Routine ZDCBasementSpiders::YWalk() {
    for (bool first = true;; first = !first) {
        ShowFirst(first);
        co_await Seconds(0.2f);
    }
}

void ZDCBasementSpiders::Describe(TypeBuilder<ZDCBasementSpiders>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCBasementSpiders");
    type.Base<Component>();
    type.Field("spider1", &ZDCBasementSpiders::spider1);
    type.Field("spider2", &ZDCBasementSpiders::spider2);
    type.Field("spiderHissAC", &ZDCBasementSpiders::spiderHissAC);
    type.Method("Moves", &ZDCBasementSpiders::Moves);
    type.Method("StopMoves", &ZDCBasementSpiders::StopMoves);
}
template struct Registered<ZDCBasementSpiders>;
