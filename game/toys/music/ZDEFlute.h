#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDECharacterController;

/// Points from the hand that holds it to the doll's mouth, in every posture. Draw it with the mouthpiece up.
/// The tune is that of a `ZDEInstrument` beside it.
class ZDEFlute : public ZDInteractive {
public:
    SensitiveType rightHand;  // stored only

    Routine RotateFlute(Ref<ZDECharacterController> character, Ref<ZDSocket> socket);

protected:
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    void AimFrom(ZDSocket* socket);

    static void Describe(TypeBuilder<ZDEFlute>& type);
    friend TypeAccess;
};
