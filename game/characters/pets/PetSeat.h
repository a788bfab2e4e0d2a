#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Beside a socket: lets bound calls reach whichever pets are in it, for a puddle, a tub or a basket.
class PetSeat : public ZDBehaviour {
public:
    void Soil();
    void Rinse();  // of foam and dirt
    void Lull();   // a sleeper shuts its eyes now, not at its next blink

private:
    static void Describe(TypeBuilder<PetSeat>& type);
    friend TypeAccess;
};
