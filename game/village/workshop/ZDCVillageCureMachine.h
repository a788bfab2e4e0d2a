#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Rest.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDSocket;

/// Brews the cure for the mystery bottle's spells, as soon as both of its sockets hold an ingredient.
class ZDCVillageCureMachine : public Component {
public:
    Ref<ZDSocket> socket1, socket2;
    Ref<SceneObject> object1, object2;  // what lies in them
    Ref<ZDClickSpawner> spawner;
    Ref<SceneObject> pipe;
    bool isSocket1Empty = true, isSocket2Empty = true;

protected:
    void Start() override;

private:
    Kit::Pose pipeHome;
    bool isBrewing = false;

    void HandleChanged(Object* sender, ZDDraggableObject* draggable);
    void MovePipeDown();
    void SpawnCure();
    void MovePipeUp();
    void MovePipeTo(float y, void (ZDCVillageCureMachine::*then)());
    void Rest();

    static void Describe(TypeBuilder<ZDCVillageCureMachine>& type);
    friend TypeAccess;
};
