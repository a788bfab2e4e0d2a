#include "game/household/table/ZDESaltAndPepper.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDESaltAndPepper::Start() {
    if (!saltPepperPs) saltPepperPs = Owner().Below<ParticleSystem>(Inactive::Include);
}

void ZDESaltAndPepper::OnOverSocketHold(Object*, ZDSocket* socket) {
    constexpr float Pinch = 0.7f;  // seconds
    if (!socket->HasTag(sock.socketTag) || socket->Count() == 0) return;
    Draggable()->NoteWork(Pinch);
    if (std::exchange(alreadyCalled, true)) return;
    if (saltPepperPs) saltPepperPs->Play();
    soundAc.Play(*this, saltingorpepperingSound);
}

void ZDESaltAndPepper::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (socket->HasTag(sock.socketTag)) StopSprinkling();
}

// A socket that the shaker only notices reports no exit when the finger is lifted over it.
void ZDESaltAndPepper::OnPointerUp(Object*, Vec2) { StopSprinkling(); }

void ZDESaltAndPepper::StopSprinkling() {
    alreadyCalled = false;
    if (saltPepperPs) saltPepperPs->Stop();
    soundAc.Stop();
}

void ZDESaltAndPepper::Describe(TypeBuilder<ZDESaltAndPepper>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESaltAndPepper");
    type.Base<ZDInteractive>();
    type.Field("sock", &ZDESaltAndPepper::sock);
    type.Field("saltPepperPs", &ZDESaltAndPepper::saltPepperPs);
    type.Field("saltingorpepperingSound", &ZDESaltAndPepper::saltingorpepperingSound);
}
template struct Registered<ZDESaltAndPepper>;
