#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEFoodItem;
class ZDEInstantiateParticleSystem;

/// A sauce bottle that tips over and pours while it is held above food. The food does not change: the events are
/// all that comes of it.
class ZDEKetchup : public ZDInteractive {
public:
    using SauceEvent = Event<SceneObject*>;  // the food

    Ref<ZDEInstantiateParticleSystem> particle;
    Vec3 raycastOffset;  // where it looks for food, from its position
    Vec2 offsetLeft{};   // the pose of its pictures while it is left of the food
    float rotLeft = 225;
    Vec2 offsetRight{};
    float rotRight = 135;
    Ref<AudioClip> sound;
    bool is3D = true;
    SauceEvent OnStartSaucing;  // in every frame of pouring
    SauceEvent OnStopSaucing;   // in every other frame, until it is over something that is no food

    void NewState(Vec2 offset, float rotation);
    void DefaultState();
    void PlayAudio() { ac.Loop(*this, sound); }
    void StopAudio() { ac.Stop(); }
    void InitAudio() { ac = Kit::Voice(is3D ? Kit::Voice::Heard::Nearby : Kit::Voice::Heard::Everywhere); }

protected:
    void Start() override { InitAudio(); }
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerHold(Object*, Vec2) override { Probe(); }
    void OnPointerDrag(Object*, Vec2) override { Probe(); }

private:
    bool isCalled = false;  // it pours
    Kit::Voice ac;
    Ref<ZDEFoodItem> myFoodItem;

    void Probe();
    void Pose(Vec2 offset, float rotation);

    static void Describe(TypeBuilder<ZDEKetchup>& type);
    friend TypeAccess;
};
