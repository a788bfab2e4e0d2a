#include "game/household/fire/ZDEWoodForFire.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

void ZDEWoodForFire::Wake() {
    ZDInteractive::Wake();
    if (Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>(); picture && !currSprite)
        currSprite = picture->sprite;
    defaultSprite = Kit::AnyOf(inContainer);
    if (Kit::IsOfType(Owner().Above<ZDSocket>(), initialSock.socketTag.name)) ShowPicture(defaultSprite);
}

void ZDEWoodForFire::ShowPicture(Sprite* sprite) {
    if (Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>(Inactive::Include); picture && sprite)
        picture->sprite = sprite;
}

void ZDEWoodForFire::OnPointerDown(Object*, Vec2) { ShowPicture(currSprite); }

void ZDEWoodForFire::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    bool burns = socket->HasTag(sock.socketTag);
    if (burns || socket->HasTag(initialSock.socketTag)) ShowPicture(defaultSprite);
    if (burns) DestroyMe();
}

void ZDEWoodForFire::Describe(TypeBuilder<ZDEWoodForFire>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWoodForFire");
    type.Base<ZDInteractive>();
    type.Field("sock", &ZDEWoodForFire::sock);
    type.Field("inContainer", &ZDEWoodForFire::inContainer);
    type.Field("initialSock", &ZDEWoodForFire::initialSock);
    type.Field("currSprite", &ZDEWoodForFire::currSprite);
    type.Method("SelfDestroy", &ZDEWoodForFire::SelfDestroy);
}
template struct Registered<ZDEWoodForFire>;
