#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDSocket;

/// A coiled hose. Put onto its tap it gives way to the hose that is laid out, the handle and the nozzle.
class ZDECircleHose : public ZDInteractive {
public:
    ZDSocketTag hoseTapSocket;
    RComponent hose;   // a transform
    RComponent click;  // the handle's clickable
    RSceneObject hoseEnd;

protected:
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    static void Describe(TypeBuilder<ZDECircleHose>& type);
    friend TypeAccess;
};
