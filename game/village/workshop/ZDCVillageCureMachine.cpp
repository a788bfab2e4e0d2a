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

void ZDCVillageCureMachine::HandleChanged(Object*, ZDDraggableObject*) {
    isSocket1Empty = !socket1->FirstChild();
    isSocket2Empty = !socket2->FirstChild();
    object1 = isSocket1Empty ? nullptr : &socket1->FirstChild()->Owner();
    object2 = isSocket2Empty ? nullptr : &socket2->FirstChild()->Owner();
    if (!isSocket1Empty && !isSocket2Empty && !isBrewing) MovePipeDown();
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
    type.Field("object1", &ZDCVillageCureMachine::object1);
    type.Field("object2", &ZDCVillageCureMachine::object2);
    type.Field("spawner", &ZDCVillageCureMachine::spawner);
    type.Field("pipe", &ZDCVillageCureMachine::pipe);
    type.Field("isSocket1Empty", &ZDCVillageCureMachine::isSocket1Empty);
    type.Field("isSocket2Empty", &ZDCVillageCureMachine::isSocket2Empty);
    type.Method("SpawnCure", &ZDCVillageCureMachine::SpawnCure);
}
template struct Registered<ZDCVillageCureMachine>;
