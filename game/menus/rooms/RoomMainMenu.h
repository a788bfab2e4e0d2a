#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// Lets the three parts of a location's title appear one after the other, then the play button.
class RoomMainMenu : public ZDBehaviour {
public:
    std::vector<Ref<Animator>> titleAnimations;  // each with a state "play"
    Ref<ZDClickableObject> btnPlay;

protected:
    void Start() override;

private:
    Routine YShowTitle();

    static void Describe(TypeBuilder<RoomMainMenu>& type);
    friend TypeAccess;
};
