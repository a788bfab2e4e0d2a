#include "game/toys/gems/ZDEGemSize.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Holders.h"
#include "game/toys/gems/ZDEGemSocket.h"

static Ref<ZDEGemSocket> PlaceWithRoom(ZDSocket* socket) {
    Ref<ZDEGemSocket> place =
        Kit::IsOfType(socket, ZDEGemSocket::SocketType) ? socket->Owner().Get<ZDEGemSocket>() : nullptr;
    return place && !place->isFull() ? place : nullptr;
}

void ZDEGemSize::FindPlaces() {
    Scenes::All(socket);
    std::erase_if(socket, [](const Ref<ZDEGemSocket>& place) {
        return !Kit::IsOfType(place->Owner().Get<ZDSocket>(), ZDEGemSocket::SocketType);
    });
}

float ZDEGemSize::GetSpriteWidth() {
    auto* box = dynamic_cast<BoxCollider*>(Draggable()->Physics()->DraggableCollider().Get());
    return box ? box->Size().x : 0;
}

void ZDEGemSize::OnPointerDown(Object*, Vec2) {
    if (socket.empty()) FindPlaces();  // a spawner may put it into the finger before its start
    Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>();
    for (const Ref<ZDEGemSocket>& place : socket) {
        if (!place || place->isFull()) continue;
        if (picture) place->SetCorrectSprite(picture->sprite);
        place->SetShadeCorrectPos(GetSpriteHeight());
        place->SetShadeState(true);
    }
}

void ZDEGemSize::OnOverSocketHold(Object*, ZDSocket* below) {
    Ref<ZDEGemSocket> place = PlaceWithRoom(below);
    if (!place) return;
    place->SetShadeState(false);
    SetWorldPosition(place->Place().ToWorld({0, -place->CalculateOffset(), 0}));
}

void ZDEGemSize::OnOverSocketExit(Object*, ZDSocket* below) {
    if (Ref<ZDEGemSocket> place = PlaceWithRoom(below)) place->SetShadeState(true);
}

void ZDEGemSize::OnPointerUp(Object*, Vec2) {
    for (const Ref<ZDEGemSocket>& place : socket)
        if (place) place->SetShadeState(false);
}

void ZDEGemSize::Describe(TypeBuilder<ZDEGemSize>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGemSize");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDEGemSize>;
