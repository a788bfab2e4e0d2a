#pragma once
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/ZDInteractive.h"

class ZDECharacterController;

/// Turns a thing along with the right hand that holds it, which points outward while its owner sits.
class ZDERotateDraggableWithHand : public ZDInteractive {
public:
    void OnStateChanged(CharState state);

protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDECharacterController> character;

    static void Describe(TypeBuilder<ZDERotateDraggableWithHand>& type);
    friend TypeAccess;
};
