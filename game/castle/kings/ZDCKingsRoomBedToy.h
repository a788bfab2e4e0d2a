#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDCKingsRoomBedToysAnim;
class ZDClickableObject;

/// A mobile whose toys bob to a tune. It starts and stops a second after the tap.
/// A `RoomTuneDucker` on its object is on while it plays.
class ZDCKingsRoomBedToy : public ZDBehaviour {
public:
    Ref<ZDClickableObject> clickBedToy;
    Ref<AudioClip> kingsRoomToyOverKidsBed;
    bool isON = false;
    std::vector<Ref<ZDCKingsRoomBedToysAnim>> toys;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    bool isTurning = false;  // follows `isON` a second later

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    Routine TurnOn();
    Routine TurnOFF();

    static void Describe(TypeBuilder<ZDCKingsRoomBedToy>& type);
    friend TypeAccess;
};
