#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDSocket;

/// Puffs every 1.6 seconds while it is held over a doll's outfit. The puff is one particle of the first effect below
/// it.
class ZDEHotelPerfume : public ZDInteractive {
public:
    Ref<AudioClip> perfumeSound;

    void OnHover(ZDSocket* socket);
    void OffHover() {}  // a puff ends by itself
    void Repeat() { CallLater(&ZDEHotelPerfume::ResetState, 1.5f); }
    void ResetState() { alreadyCalled = false; }

protected:
    void OnOverSocketHold(Object*, ZDSocket* socket) override { OnHover(socket); }

private:
    bool alreadyCalled = false;  // it is too early for the next puff

    static void Describe(TypeBuilder<ZDEHotelPerfume>& type);
    friend TypeAccess;
};
