#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDSocket;

/// A rocking unicorn with three seats. It swings while its riders are in balance, tips toward a single one at an end,
/// and is level when empty. It takes no pets, and neighs at a tap.
class ZDCVillageUnicornRide : public ZDBehaviour {
public:
    Ref<AudioClip> loopSound, horseSound;
    Ref<ZDSocket> left, right, middle;
    bool soundIsPlaying = false;  // it swings
    Ref<ZDClickableObject> clickable;

    void LoopMovement();
    void StopSound();

protected:
    void Wake() override;
    void Start() override;

private:
    Kit::Voice ac;

    static bool IgnorePets(ZDDraggableObject* draggable, Vec2 position);
    Routine WaitTillGameStarted();
    void HandleReceived(Object* sender, ZDDraggableObject* rider);
    void HandleRemoved(Object* sender, ZDDraggableObject* rider);
    void HandleBecameVisible(Object* doll);
    void CalculateMovement();
    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageUnicornRide>& type);
    friend TypeAccess;
};
