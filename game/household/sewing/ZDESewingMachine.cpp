#include "game/household/sewing/ZDESewingMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/sewing/ZDESewingDoll.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static bool LiesIn(const Ref<ZDDraggableObject>& thing, const Ref<ZDSocket>& socket) {
    return thing && socket->FirstChild() == thing;
}

void ZDESewingMachine::Start() {
    stufflingSocket->OnReceivedObject.Add(this, &ZDESewingMachine::HandleStufflingReceive);
    stringSocket->OnReceivedObject.Add(this, &ZDESewingMachine::HandleStringReceive);
    fabricSocket->OnReceivedObject.Add(this, &ZDESewingMachine::HandleFabricSocket);
}

void ZDESewingMachine::SewIfComplete() {
    if (!stringSocket->FirstChild() || !stufflingSocket->FirstChild() || !Kit::HeldBy<ZDESewingDoll>(fabricSocket))
        return;
    StopRoutines();
    StartRoutine(Receiving(stringSocket->FirstChild(), fabricSocket->FirstChild(), stufflingSocket->FirstChild()));
}

Routine ZDESewingMachine::Receiving(Ref<ZDDraggableObject> thread, Ref<ZDDraggableObject> fabric,
                                    Ref<ZDDraggableObject> stuffing) {
    {
        Kit::TapLock threadLock(thread->Owner()), fabricLock(fabric->Owner()), stuffingLock(stuffing->Owner());
        ac.Play(*this, sewingMachine);
        co_await Seconds(0.5f);
    }
    ac.Stop();
    // No finger can have taken one of them, but a load that finds it in another game does.
    if (!LiesIn(thread, stringSocket) || !LiesIn(fabric, fabricSocket) || !LiesIn(stuffing, stufflingSocket)) co_return;

    Kit::RestartEffect(smokePuff);
    Kit::RestartEffect(delayPuff);
    thread->DestroyMe();
    fabric->Owner().Get<ZDESewingDoll>()->SpawnDoll();
    stuffing->DestroyMe();
}

void ZDESewingMachine::Describe(TypeBuilder<ZDESewingMachine>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESewingMachine");
    type.Base<Component>();
    type.Field("sewingMachine", &ZDESewingMachine::sewingMachine);
    type.Field("delayPuff", &ZDESewingMachine::delayPuff);
    type.Field("smokePuff", &ZDESewingMachine::smokePuff);
    type.Field("stufflingSocket", &ZDESewingMachine::stufflingSocket);
    type.Field("stringSocket", &ZDESewingMachine::stringSocket);
    type.Field("fabricSocket", &ZDESewingMachine::fabricSocket);
}
template struct Registered<ZDESewingMachine>;
