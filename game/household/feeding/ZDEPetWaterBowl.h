#pragma once
#include "game/household/drinks/ZDEBottle.h"

/// A bowl of water to hold at a mouth, or to put an animal down at. It is a bottle that never pours, and that fills up
/// in plain sight when it is let go empty.
class ZDEPetWaterBowl : public ZDEBottle {
public:
    Ref<ZDEInstantiateParticleSystem> drinkPSInstantiator;

    void Drink() override;
    void StartParticles();
    void StopParticles();

protected:
    void Start() override;  // not the bottle's, which sets pouring up
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;

private:
    Ref<ParticleSystem> drinkPS;
    bool isFilling = false;

    Routine refill();
    void Serve();  // a sip, if somebody stands there

    static void Describe(TypeBuilder<ZDEPetWaterBowl>& type);
    friend TypeAccess;
};
