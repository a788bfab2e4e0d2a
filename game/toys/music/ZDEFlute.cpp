#include "game/toys/music/ZDEFlute.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEFlute::Start() { AimFrom(Owner().Above<ZDSocket>()); }
void ZDEFlute::OnOverSocketRecieve(Object*, ZDSocket* socket) { AimFrom(socket); }
void ZDEFlute::OnRemovedFromSocket(Object*, ZDSocket*) { StopRoutines(); }

void ZDEFlute::AimFrom(ZDSocket* socket) {
    StopRoutines();
    if (Ref<ZDECharacterController> doll = Owner().Above<ZDECharacterController>())
        StartRoutine(RotateFlute(doll, socket));
}

Routine ZDEFlute::RotateFlute(Ref<ZDECharacterController> character, Ref<ZDSocket> socket) {
    constexpr float DegreesPerRadian = 57.29578f, Reach = 1.35f;  // of its mouthpiece from the hand
    while (character && socket && character->socketData.mouth) {
        // Seen from the socket, so that it also holds for a doll that is mirrored or tilted by what it rides on.
        Vec3 mouth = socket->Place().ToLocal(character->socketData.mouth->WorldPosition3());
        float clockwiseFromUp = std::atan2(mouth.x, mouth.y) * DegreesPerRadian;
        Place().SetAngles({0, 0, -clockwiseFromUp});
        SetScale(Vec2{1, 1} * std::min(Vec2(mouth).Length() / Reach, 1.f));
        co_await NextFrame();
    }
}

void ZDEFlute::Describe(TypeBuilder<ZDEFlute>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFlute");
    type.Base<ZDInteractive>();
    type.Field("rightHand", &ZDEFlute::rightHand);
}
template struct Registered<ZDEFlute>;
