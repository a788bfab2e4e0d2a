#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDSocket;

/// The dunk tank. Whatever hits its target drops the chair into the water, and so does the cannon's ball at the barrel,
/// which is a trigger; a doll on the chair lets go of what it holds.
/// Three seconds after the splash the chair rises again.
class ZDCVillageBarrelGame : public ZDBehaviour, public ContactReceiver {
public:
    Ref<SceneObject> chair;
    Ref<Transform> splashAnimation;  // its children are the frames
    Ref<SceneObject> barrelTop;      // shown while the chair is down
    Ref<AudioClip> splashSound;
    bool isWaitingForBall = true;

    void CollisionBegan(const Collision& collision) override;
    void TriggerBegan(Collider& own, Collider& other) override;

protected:
    void Start() override;

private:
    Ref<ZDSocket> chairSocket;

    void Dunk();
    void SoakRider();
    Routine SplashAnimation();
    void ResetBarrelGame();
    void CloseTheBarrel();

    static void Describe(TypeBuilder<ZDCVillageBarrelGame>& type);
    friend TypeAccess;
};
