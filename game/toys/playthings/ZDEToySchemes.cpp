#include "game/toys/playthings/ZDEToySchemes.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/behaviours/targets/ZDESimpleSensitiveTargetLists.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Sounds.h"

void ZDEToySchemes::ShowPicture(Sprite* sprite) {
    if (sprite) Owner().Below<SpriteRenderer>(Inactive::Include)->sprite = sprite;
    Draggable()->Physics()->UpdateSupportCollider();
    Draggable()->Physics()->UpdateDragCollider();
}

void ZDEToySchemes::OnPointerDown(Object*, Vec2) { ShowPicture(defaultSprite); }

void ZDEToySchemes::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->socketTag.name == "Miscs\\TrashCan") return;  // the bin takes everything, and sends it home
    if (!socket->HasTag(placeSocket.socketTag) || !socket->Owner().Below<ZDESimpleSensitiveTargetLists>())
        return socket->Discard(Draggable());
    ShowPicture(inPlace);
    if (socket->IsPlayingSoundThisReceive) Kit::PlaySound(foldingState);
}

void ZDEToySchemes::Describe(TypeBuilder<ZDEToySchemes>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToySchemes");
    type.Base<ZDInteractive>();
    type.Field("placeSocket", &ZDEToySchemes::placeSocket);
    type.Field("inPlace", &ZDEToySchemes::inPlace);
    type.Field("foldingState", &ZDEToySchemes::foldingState);
    type.Field("defaultSprite", &ZDEToySchemes::defaultSprite);
}
template struct Registered<ZDEToySchemes>;
