#include "game/characters/wearables/ZDEGlasses.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEGlasses::Wake() {
    ZDEClothItem::Wake();
    type = ClothType::GLASSES;
    if (!normal && spriteRenderer) normal = spriteRenderer->sprite;
}

void ZDEGlasses::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name == charSocket) ZDEClothItem::OnOverSocketEnter(sender, socket);
}

void ZDEGlasses::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name == charSocket) ZDEClothItem::OnOverSocketExit(sender, socket);
}

void ZDEGlasses::OnRemovedFromSocket(Object* sender, ZDSocket* socket) {
    if (socket->socketTag.name == charSocket) ZDEClothItem::OnRemovedFromSocket(sender, socket);
}

void ZDEGlasses::OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    ZDEClothItem::OnOverSocketRecieve(sender, socket);
    EnableColliders(true);
}

void ZDEGlasses::Describe(TypeBuilder<ZDEGlasses>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGlasses");
    type.Base<ZDEClothItem>();
    type.Field("normal", &ZDEGlasses::normal);
}
template struct Registered<ZDEGlasses>;
