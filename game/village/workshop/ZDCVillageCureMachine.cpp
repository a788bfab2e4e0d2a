#include "game/village/workshop/ZDCVillageCureMachine.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"

constexpr float CurePipeStroke = 0.5f;

void ZDCVillageCureMachine::Start() {
    if (!socket1 || !socket2 || !pipe) return;
    pipeHome = Kit::Pose::Of(&pipe->Place());
    for (ZDSocket* socket : {socket1, socket2}) {
        socket->OnReceivedObject.Add(this, &ZDCVillageCureMachine::HandleChanged);
        socket->OnRemovedObject.Add(this, &ZDCVillageCureMachine::HandleChanged);
    }
    Kit::RestNowAndBeforeSaves(this, &ZDCVillageCureMachine::Rest);
}

Ref<SceneObject> ZDCVillageCureMachine::LiesIn(const ZDSocket* socket) {
    Ref<ZDDraggableObject> ingredient = socket ? socket->FirstChild() : nullptr;
    return ingredient ? &ingredient->Owner() : nullptr;
}

void ZDCVillageCureMachine::HandleChanged(Object*, ZDDraggableObject*) {
    if (!IsSocket1Empty() && !IsSocket2Empty() && !isBrewing) MovePipeDown();
}

void ZDCVillageCureMachine::MovePipeDown() {
    isBrewing = true;
    MovePipeTo(pipeHome.position.y - CurePipeStroke, &ZDCVillageCureMachine::SpawnCure);
}

void ZDCVillageCureMachine::SpawnCure() {
    if (spawner) spawner->GenerateNewItem();
    // What a quick finger has pulled out meanwhile is left to it.
    for (ZDSocket* socket : {socket1, socket2})
        if (Ref<ZDDraggableObject> ingredient = socket->FirstChild()) ingredient->DestroyMe();
    isBrewing = false;
    MovePipeUp();
}

void ZDCVillageCureMachine::MovePipeUp() { MovePipeTo(pipeHome.position.y, nullptr); }

void ZDCVillageCureMachine::MovePipeTo(float y, void (ZDCVillageCureMachine::*then)()) {
    Tweens::Start(pipe, {.to = OnlyY(y), .time = 0.25f, .ease = Ease::Linear, .local = true, .then = {this, then}});
}

void ZDCVillageCureMachine::Rest() {
    if (isBrewing) SpawnCure();
    Tweens::Stop(pipe);
    pipeHome.Put(&pipe->Place());
}

void ZDCVillageCureMachine::Describe(TypeBuilder<ZDCVillageCureMachine>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageCureMachine");
    type.Base<Component>();
    type.Field("socket1", &ZDCVillageCureMachine::socket1);
    type.Field("socket2", &ZDCVillageCureMachine::socket2);
    using Self = ZDCVillageCureMachine;
    type.WorkedOut("object1", &Self::Object1);
    type.WorkedOut("object2", &Self::Object2);
    type.Field("spawner", &ZDCVillageCureMachine::spawner);
    type.Field("pipe", &ZDCVillageCureMachine::pipe);
    type.WorkedOut("isSocket1Empty", &Self::IsSocket1Empty);
    type.WorkedOut("isSocket2Empty", &Self::IsSocket2Empty);
    type.Method("SpawnCure", &ZDCVillageCureMachine::SpawnCure);
}
template struct Registered<ZDCVillageCureMachine>;
