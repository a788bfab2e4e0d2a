#include "game/characters/care/ZDEUmbrella.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEUmbrella::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    bool isLeft = socket->socketTag == leftHand.socketTag;
    if (isLeft || socket->socketTag == rightHand.socketTag) {
        Show(true, isLeft);
        if (!socket->isRestoring) Kit::PlaySound(openingUmbrella);
    } else if (socket->socketTag == umbrellaHolder.socketTag) {
        Show(false);
    }
    Refit();
}

void ZDEUmbrella::Close() {
    if (flipThis && flipThis->IsActive()) Kit::PlaySound(closingUmbrella);
    Show(false);
    Refit();
}

void ZDEUmbrella::Show(bool open, bool mirrored) {
    Kit::Show(notInHand, !open);
    Kit::Show(flipThis, open);
    if (flipThis) flipThis->Place().SetScale({mirrored ? -1.f : 1.f, 1, 1});
}

void ZDEUmbrella::Refit() {
    Draggable()->Physics()->UpdateDragCollider();
    Draggable()->Physics()->UpdateSupportCollider();
}

void ZDEUmbrella::Describe(TypeBuilder<ZDEUmbrella>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEUmbrella");
    type.Base<ZDInteractive>();
    type.Field("openingUmbrella", &ZDEUmbrella::openingUmbrella);
    type.Field("closingUmbrella", &ZDEUmbrella::closingUmbrella);
    type.Field("leftHand", &ZDEUmbrella::leftHand);
    type.Field("rightHand", &ZDEUmbrella::rightHand);
    type.Field("umbrellaHolder", &ZDEUmbrella::umbrellaHolder);
    type.Field("inHand", &ZDEUmbrella::inHand);
    type.Field("flipThis", &ZDEUmbrella::flipThis);
    type.Field("notInHand", &ZDEUmbrella::notInHand);
}
template struct Registered<ZDEUmbrella>;
