#include "game/toys/music/ZDEDrumSticks.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Sounds.h"
#include "game/kit/Work.h"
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

void ZDEDrumSticks::OnPointerHold(Object*, Vec2) {
    constexpr float Beat = 0.2f, HalfLength = 0.35f;
    auto drumOn = [](const SceneObject& object) { return object.Get<ZDEDrum>(); };
    Ref<ZDEDrum> drum = Kit::FindWork(*Draggable(), WorldPosition() + Vec2{0, HalfLength},
                                      LayerMask::Of(PhysicsLayer::L_INTERACTIVE), drumOn, Beat);
    if (drum && drum != beaten) Kit::PlaySoundAt(*drum, drum->Draggable()->pointerDown.sound);
    beaten = drum;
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
