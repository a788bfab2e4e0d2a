#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

class ZDCTwinsRoomOwlArms;
class ZDCTwinsRoomOwlLegs;
class ZDCTwinsRoomOwnEye;

/// An owl that a tap wakes. It flies out to the left of its parent, comes back, settles and falls asleep again.
/// It remembers nothing: it belongs among a room's fixed things.
class ZDCTwinsRoomOwlMovement : public ZDInteractive {
public:
    Ref<AudioClip> owlClickSound;
    std::vector<Ref<ZDCTwinsRoomOwlArms>> arms;
    Ref<ZDCTwinsRoomOwnEye> eye;
    Ref<ZDCTwinsRoomOwlLegs> legs;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static constexpr float ySpeed = 1;    // of the wave, in radians a second
    static constexpr float speed = 0.2f;  // in units a frame

    // Each flight goes on from the values that the last one left.
    float amplitude = 0.45f, time = 0, xPos = 0, yPos = 0;
    bool canClick = true;

    void StartSound();
    Routine MoveLeft();
    Routine MoveLeft2();  // the way home
    void MoveBack();
    void OwlFlightPhase();
    void OwlInsleepingPhase();

    static void Describe(TypeBuilder<ZDCTwinsRoomOwlMovement>& type);
    friend TypeAccess;
};
