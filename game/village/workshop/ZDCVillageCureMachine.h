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
    Ref<ZDClickSpawner> spawner;
    Ref<SceneObject> pipe;

    // What lies in them, by their own lists.
    Ref<SceneObject> Object1() const { return LiesIn(socket1); }
    Ref<SceneObject> Object2() const { return LiesIn(socket2); }
    bool IsSocket1Empty() const { return !Object1(); }
    bool IsSocket2Empty() const { return !Object2(); }

protected:
    void Start() override;

private:
    Kit::Pose pipeHome;
    bool isBrewing = false;

    static Ref<SceneObject> LiesIn(const ZDSocket* socket);
    void HandleChanged(Object* sender, ZDDraggableObject* draggable);
    void MovePipeDown();
    void SpawnCure();
    void MovePipeUp();
    void MovePipeTo(float y, void (ZDCVillageCureMachine::*then)());
    void Rest();

    static void Describe(TypeBuilder<ZDCVillageCureMachine>& type);
    friend TypeAccess;
};
