#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// Sews a decoration onto a hat. The number in the spool's data holder says which; the hat shows it on its part
/// "threadDecor". Neither can be taken out while the machine sews.
class ZDCVillageHatMachine : public Component {
public:
    std::vector<Ref<Sprite>> sprites;
    Ref<ZDSocket> hatSocket, thredSocket;
    Ref<ZDEInstantiateParticleSystem> ps;
    Ref<AudioClip> clip;

protected:
    void Start() override;

private:
    Kit::Voice ac;

    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    Routine wait();
    void Decorate();

    static void Describe(TypeBuilder<ZDCVillageHatMachine>& type);
    friend TypeAccess;
};
