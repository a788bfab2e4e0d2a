#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocket.h"

class ZDECharacterController;

/// Whoever is in the socket lets go of its things, but not of a baby or pet, and takes nothing else. Saves hold working
/// hands, because the doll may be loaded somewhere else.
class ZDEOnReceiveDisableHands : public ZDBehaviour {
public:
    Ref<ZDSocket> soc;
    std::vector<Ref<ZDECharacterController>> chars;  // those in it

    void RemoveNulls();
    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleBeforeSave();
    void HandleAfterLoad();  // comes after a save too

protected:
    void Start() override;

private:
    std::vector<ZDSocket::KeptFree> busyHands;

    void BlockHands();

    static void Describe(TypeBuilder<ZDEOnReceiveDisableHands>& type);
    friend TypeAccess;
};
