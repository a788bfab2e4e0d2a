#include "game/behaviours/adaptations/ZDEChangeStateInSocket.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEChangeStateInSocket::Start() {
    if (!Fill(draggable))
        Log::Info("<color=red><b>ZDEChangeStateInSocket needs a draggable on " + Owner().name + "</b</color>>", this);
}

void ZDEChangeStateInSocket::OnPointerDown(Object*, Vec2) { ShowSprite(defaultSprite); }

void ZDEChangeStateInSocket::OnRemovedFromSocket(Object*, ZDSocket*) { ShowSprite(defaultSprite); }

void ZDEChangeStateInSocket::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    for (const IntarectedSocketsAndSprites& state : states)
        if (socket->HasTag(state.socketTag)) ShowSprite(state.stateInSocket);
}

void ZDEChangeStateInSocket::ShowSprite(Sprite* sprite) {
    Ref<SpriteRenderer> renderer = Owner().Below<SpriteRenderer>();
    if (renderer && sprite) renderer->sprite = sprite;
    if (draggable) draggable->Physics()->UpdateDragCollider();
}

void ZDEChangeStateInSocket::IntarectedSocketsAndSprites::Describe(TypeBuilder<IntarectedSocketsAndSprites>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEChangeStateInSocket+IntarectedSocketsAndSprites");
    type.Field("socketTag", &IntarectedSocketsAndSprites::socketTag);
    type.Field("stateInSocket", &IntarectedSocketsAndSprites::stateInSocket);
}
template struct Registered<ZDEChangeStateInSocket::IntarectedSocketsAndSprites>;

void ZDEChangeStateInSocket::Describe(TypeBuilder<ZDEChangeStateInSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEChangeStateInSocket");
    type.Base<ZDInteractive>();
    type.Field("defaultSprite", &ZDEChangeStateInSocket::defaultSprite);
    type.Field("states", &ZDEChangeStateInSocket::states);
}
template struct Registered<ZDEChangeStateInSocket>;
