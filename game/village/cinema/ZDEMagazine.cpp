#include "game/village/cinema/ZDEMagazine.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

void ZDEMagazine::Show(Sprite* sprite) {
    if (auto picture = Owner().Below<SpriteRenderer>()) picture->sprite = sprite;
}

void ZDEMagazine::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->HasTag(shelf.socketTag) || socket->HasTag(cabinet.socketTag)) Show(onGroundSprite);
    else if (Kit::IsHand(socket)) Show(inHandSprite);
}

void ZDEMagazine::LieDown() {
    Show(onGroundSprite);
    Draggable()->Physics()->UpdateSupportCollider();
    Draggable()->Physics()->UpdateDragCollider();
}

void ZDEMagazine::Describe(TypeBuilder<ZDEMagazine>& type) {
    type.Name("Game", "Zandrel.Custom.Cinema.ZDEMagazine");
    type.Base<ZDInteractive>();
    type.Field("inHandSprite", &ZDEMagazine::inHandSprite);
    type.Field("onGroundSprite", &ZDEMagazine::onGroundSprite);
    type.Field("dragSprite", &ZDEMagazine::dragSprite);
    type.Field("shelf", &ZDEMagazine::shelf);
    type.Field("cabinet", &ZDEMagazine::cabinet);
}
template struct Registered<ZDEMagazine>;
