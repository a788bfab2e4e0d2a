#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDInteractive.h"

/// A ball that sounds at every bounce, and differently in a net.
class ZDEOnGroundSound : public ZDInteractive, public ContactReceiver {
public:
    Ref<AudioClip> ballHittingGround, ballInNet;

    void CollisionBegan(const Collision& collision) override;

private:
    static void Describe(TypeBuilder<ZDEOnGroundSound>& type);
    friend TypeAccess;
};
