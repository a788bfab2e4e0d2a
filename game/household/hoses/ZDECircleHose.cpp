#include "game/household/hoses/ZDECircleHose.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDECircleHose::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (socket->HasTag(hoseTapSocket.socketTag)) SetWorldPosition(socket->WorldPosition());
}

void ZDECircleHose::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!socket->HasTag(hoseTapSocket.socketTag)) return;
    SetActive(false);
    for (const RComponent* part : {&hose, &click})
        if (Ref<Component> target = part->GetTarget<Component>()) target->Owner().SetActive(true);
    Kit::Show(hoseEnd.Target());
}

void ZDECircleHose::Describe(TypeBuilder<ZDECircleHose>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECircleHose");
    type.Base<ZDInteractive>();
    type.Field("hoseTapSocket", &ZDECircleHose::hoseTapSocket);
    type.Field("hose", &ZDECircleHose::hose);
    type.Field("click", &ZDECircleHose::click);
    type.Field("hoseEnd", &ZDECircleHose::hoseEnd);
}
template struct Registered<ZDECircleHose>;
