#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// A sink or a tub with one tap or two. The water rises while a tap is open, and drains a while after the last
/// one was shut. After a load it goes on with either.
class ZDEGrandparentsSinkController : public ZDBehaviour {
public:
    Ref<ZDEInstantiateParticleSystem> psInst;  // the running water
    Delegate onFull;
    Delegate onEmptyingTub;  // a basin that was more than half full has sunk below 0.9
    Ref<AudioClip> waterloopSound;
    Ref<Transform> scaleThis;  // the water: full when its x or y scale reaches 1, empty when one reaches 0
    Vec3 speed;                // scale a frame; it drains twice as fast
    float time = 0;            // seconds before it drains
    Ref<ZDClickableObject> co1, co2;
    bool handleSprite = true;  // a tap flips all sprites of the handle on or off
    bool isPlaying = false;    // of a sink with one tap

    bool itsWater() const { return hasWater; }
    bool IsFull() const;

    void PlaySound();
    void StopSound();
    void SetParticle(bool on);
    void StartFilling();
    void StopFilling();
    void StartDecreasing();

protected:
    void Wake() override;
    void Start() override;

private:
    bool left = false, right = false;  // which of two taps is open; saved, as the handles' pictures are
    bool hasWater = false;
    Kit::Voice aud;

    bool IsRunning() const { return co1 && co2 ? left || right : isPlaying; }
    bool IsEmpty() const;
    void HandleDown(Object* sender, Vec2 position);
    void FollowTaps();
    Routine Filling();
    Routine Decreasing();

    static void Describe(TypeBuilder<ZDEGrandparentsSinkController>& type);
    friend TypeAccess;
};
