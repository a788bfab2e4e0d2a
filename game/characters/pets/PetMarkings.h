#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// On a pet: its own markings, and the stars that can be stamped in their place.
class PetMarkings : public ZDBehaviour {
public:
    Ref<Sprite> ownSitting, ownStanding, starsSitting, starsStanding;

    void ShowOwn() { Show(ownSitting, ownStanding); }
    void ShowStars() { Show(starsSitting, starsStanding); }

private:
    void Show(Sprite* sitting, Sprite* standing);

    static void Describe(TypeBuilder<PetMarkings>& type);
    friend TypeAccess;
};
