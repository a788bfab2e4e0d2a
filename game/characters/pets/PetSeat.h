#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEPetController;

/// Beside a socket: lets bound calls reach whichever pets are in its puddle, tub or basket.
class PetSeat : public ZDBehaviour {
public:
    static void Clean(ZDEPetController& pet);  // of foam, dirt, paint and stars
    void Soil();
    void Paint();  // the coat, in the palette's next colour
    void Stamp();  // stars on the coat, in the palette's next colour
    void Rinse();
    void Lull();  // a sleeper shuts its eyes now, not at its next blink

private:
    int colour = -1;  // the last one taken

    const SceneObject* Furniture() const;
    int NextColour();

    static void Describe(TypeBuilder<PetSeat>& type);
    friend TypeAccess;
};
