#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// Sews a soft toy as soon as it holds stuffing, thread and a piece of fabric with a `ZDESewingDoll`. Stuffing and
/// thread go back to their start. A save in the middle keeps all three: after the load the sockets receive them
/// again, and it sews once more.
class ZDESewingMachine : public Component {
public:
    Ref<AudioClip> sewingMachine;
    Ref<ZDEInstantiateParticleSystem> delayPuff, smokePuff;
    Ref<ZDSocket> stufflingSocket, stringSocket, fabricSocket;

    void HandleStufflingReceive(Object*, ZDDraggableObject*) { SewIfComplete(); }
    void HandleStringReceive(Object*, ZDDraggableObject*) { SewIfComplete(); }
    void HandleFabricSocket(Object*, ZDDraggableObject*) { SewIfComplete(); }
    Routine Receiving(Ref<ZDDraggableObject> thread, Ref<ZDDraggableObject> fabric, Ref<ZDDraggableObject> stuffing);

protected:
    void Start() override;

private:
    Kit::Voice ac;

    void SewIfComplete();

    static void Describe(TypeBuilder<ZDESewingMachine>& type);
    friend TypeAccess;
};
