#include "game/toys/music/ZDEDrumSticks.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/toys/music/ZDEDrum.h"

namespace {
Ref<ZDEDrum> DrumOfWearer(const ZDSocket* bodySocket) {
    Ref<ZDECharacterController> doll = Kit::OwnerOf<ZDECharacterController>(bodySocket);
    return doll ? Kit::HeldBy<ZDEDrum>(doll->socketData.accesory) : nullptr;
}
}

int ZDEDrumSticks::CheckNrOfDrumSticks(const ZDSocket* socket) {
    std::vector<Ref<ZDEDrumSticks>> sticks;
    if (Ref<ZDECharacterController> doll = socket->Owner().Above<ZDECharacterController>())
        doll->Owner().AllBelow(sticks);
    return static_cast<int>(sticks.size());
}

void ZDEDrumSticks::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!Kit::IsHand(socket) || socket->isRestoring) return;
    if (Ref<ZDEDrum> drum = DrumOfWearer(socket)) drum->PlayMusic();
}

// The stick that leaves still counts.
void ZDEDrumSticks::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (Ref<ZDEDrum> drum = DrumOfWearer(socket); drum && CheckNrOfDrumSticks(socket) == 1) drum->StopMusic();
}

void ZDEDrumSticks::Describe(TypeBuilder<ZDEDrumSticks>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDrumSticks");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDEDrumSticks>;
