#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEDrum;

/// Put into the hand of a doll that wears a `ZDEDrum`, a stick starts the drum. The last one to leave stops it. In a
/// finger it gives a beat each time it comes onto a drum.
class ZDEDrumSticks : public ZDInteractive {
public:
    static int CheckNrOfDrumSticks(const ZDSocket* socket);  // of the doll that the socket belongs to

protected:
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object*, Vec2) override { beaten = nullptr; }
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDEDrum> beaten;

    static void Describe(TypeBuilder<ZDEDrumSticks>& type);
    friend TypeAccess;
};
