#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDEIcecreamHandler;
class ZDSocket;

/// Two nozzles of soft ice. A whole, empty cone put under one is filled; anything else drops out.
class ZDCIceCreamMachine : public ZDBehaviour {
public:
    Ref<ZDSocket> chocoSocket, vanillaSocket;
    Ref<Transform> chocoFillingAnimation,
        vanillaFillingAnimation;  // three frames each; their first sprite has the flavour's colour
    Ref<AudioClip> pouringSound;

protected:
    void Start() override;

private:
    void HandleChocoReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleVanillaReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Pour(ZDSocket& nozzle, Transform* animation, ZDDraggableObject& thing);
    Routine FillingAnimation(Ref<Transform> parentAnimation, Ref<ZDEIcecreamHandler> cone);

    static void Describe(TypeBuilder<ZDCIceCreamMachine>& type);
    friend TypeAccess;
};
