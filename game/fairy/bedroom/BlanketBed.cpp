#include "game/fairy/bedroom/BlanketBed.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void BlanketBed::Start() {
    if (!socket) return;
    socket->OnReceivedObject.Add(this, &BlanketBed::Socket_OnReceivedObject);
    socket->OnRemovedObject.Add(this, &BlanketBed::Socket_OnRemovedObject);
    socket->OnDraggableEnterOverMe.Add(this, &BlanketBed::Socket_OnDraggableEnterOverMe);
    socket->OnDraggableExitOverMe.Add(this, &BlanketBed::Socket_OnDraggableExitOverMe);
    ShowBlanket(socket->Count() > 0, 1);
}

void BlanketBed::ShowBlanket(bool shown, float alpha) {
    if (!blanket) return;
    blanket->SetEnabled(shown);
    blanket->color.a = alpha;
}

void BlanketBed::Socket_OnReceivedObject(Object*, ZDDraggableObject*) { ShowBlanket(true, 1); }

void BlanketBed::Socket_OnRemovedObject(Object*, ZDDraggableObject*) { ShowBlanket(false, 1); }

void BlanketBed::Socket_OnDraggableEnterOverMe(Object*, ZDDraggableObject*, Vec2) {
    if (socket->Count() == 0) ShowBlanket(true, 0.7f);
}

void BlanketBed::Socket_OnDraggableExitOverMe(Object*, ZDDraggableObject*, Vec2) {
    if (socket->Count() == 0) ShowBlanket(false, 1);
}

void BlanketBed::Describe(TypeBuilder<BlanketBed>& type) {
    type.Name("Game", "BlanketBed");
    type.Base<ZDBehaviour>();
    type.Field("blanket", &BlanketBed::blanket);
    type.Field("socket", &BlanketBed::socket);
}
template struct Registered<BlanketBed>;
