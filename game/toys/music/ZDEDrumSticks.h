#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Put into the hand of a doll that wears a `ZDEDrum`, a stick starts the drum. The last one to leave stops it.
class ZDEDrumSticks : public ZDInteractive {
public:
    static int CheckNrOfDrumSticks(const ZDSocket* socket);  // of the doll that the socket belongs to

protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    static void Describe(TypeBuilder<ZDEDrumSticks>& type);
    friend TypeAccess;
};
