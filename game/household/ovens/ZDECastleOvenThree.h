#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEClickObjectAnimation;
class ZDPhysics;

/// The oven that bakes what is put into it, as soon as its door is shut. It goes by names: a "Box/Tray" becomes a
/// `metalPlate` and the spawners on it wake up; "meat" stays as it is, for a listener of `OnFoodIsCooked` to change.
class ZDECastleOvenThree : public ZDBehaviour {
public:
    Ref<AudioClip> buzzSound, workingSound;
    Ref<Sprite> metalPlate;  // the look of a baked tray
    Ref<ZDSocket> sock;
    std::vector<Ref<SpriteRenderer>> indicator;  // the lights
    Ref<ZDEClickObjectAnimation> door;
    Event<> OnFoodIsCooked;

    void OnOpening(Object* sender);  // gives the door back to the fingers

protected:
    void Wake() override;
    void Start() override;

private:
    Kit::Voice ac;
    ColliderLock doorLock;
    RoutineHandle bake;

    bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 position);  // true refuses
    void BakeAnew();
    void OnClosing(Object* sender);
    void Light(int number);  // that one alone
    void BakeTray(ZDDraggableObject& tray);
    Routine IndicatorAnimation(bool onlyMeat);
    Routine UpdateColliders(Ref<ZDPhysics> physics);

    static void Describe(TypeBuilder<ZDECastleOvenThree>& type);
    friend TypeAccess;
};
