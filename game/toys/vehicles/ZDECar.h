#pragma once
#include <vector>
#include "engine/physics/fwd.h"
#include "engine/render/fwd.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDESpriteAnimation;

/// A toy that a tap sends off along the floor or shelf it stands on, up to the end of that, of the room or of the view.
/// A press stops it, and a further tap sends it off anew.
class ZDECar : public ZDInteractive {
public:
    float speed = 3;
    float damp = 0;                // speed lost in a second
    bool randomDirection = false;  // else the way it faces
    Delegate OnStopped;            // only at an end, not when it runs out or is picked up
    Delegate OnStarted;
    float stoppingOffset = 0.2f;  // kept from the end of a shelf
    Ref<AudioClip> sound;
    bool loop = false;
    bool isMoving = false;  // only stored
    std::vector<Ref<SpriteRenderer>> wheels;

    float GetCameraLeft() const;
    float GetCameraRight() const;
    void Tap();
    void Stop();
    void PlayAnimation();
    void StopAnimation();
    void PlaySound();
    void StopSound();

protected:
    void Start() override;
    void OnTapped(Object* sender, Vec2 position) override;

private:
    Ref<BoxCollider> boxCollider;
    Vec2 extents{};    // of its main sprite
    float bottom = 0;  // that sprite's lower edge, from the pivot
    Kit::Voice _audio;
    Ref<ZDESpriteAnimation> animationn;

    Routine YDrive(Ref<Collider> surface);
    bool IsOnSurface(const Collider& surface, bool rightwards) const;
    bool IsInView(bool rightwards) const;
    void TurnWheels();

    static void Describe(TypeBuilder<ZDECar>& type);
    friend TypeAccess;
};
