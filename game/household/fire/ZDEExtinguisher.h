#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// While it is held with its `hitPoint` in a fire it tilts, foams and hisses, and weakens the fire in every frame.
class ZDEExtinguisher : public ZDInteractive, public ContactReceiver {
public:
    Vec2 hitPoint{};  // from the extinguisher's position
    Ref<ZDEInstantiateParticleSystem> psInstantiate;
    float extinguishAngle = 30;
    float extinguishTime = 5;  // stored only
    Delegate onStartExtinguish;
    Delegate onStopExtinguish;  // six times a second while it is held away from fires
    Ref<AudioClip> sound;

    Vec2 HitPoint() const { return hitPoint + WorldPosition(); }
    void CollisionBegan(const Collision& collision) override;

protected:
    void Start() override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnDisabled() override { Rest(); }

private:
    bool rotating = false;
    Kit::Voice _audio;

    void Turn(bool back);  // a turn that runs is left to finish
    Routine YRotate(bool back);
    void StopFoam();
    void Rest();

    static void Describe(TypeBuilder<ZDEExtinguisher>& type);
    friend TypeAccess;
};
