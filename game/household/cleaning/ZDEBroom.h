#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// Moved along the floor it swings, and puffs dust whenever it turns or stops. It sweeps broken things away.
class ZDEBroom : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psInstance;
    float offsetY = 0;                      // of the bristles above its origin
    float myAngle = 10, myDuration = 0.2f;  // of the first swing; the later ones are twice that
    int movesAfterStop = 1;
    Ref<AudioClip> sound;
    float soundCooldown = 0.5f;

    Vec3 BrushPoint() const { return WorldPosition3() + Vec3{0, offsetY, 0}; }
    void CreateSmoke();
    void PlayAnimation();
    void StopAnimation(int stopLevel);  // 1: at once; 0: after its last swings
    void ResetCooldown() { soundOnCooldown = false; }

protected:
    void OnDisabled() override { StopAnimation(1); }
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    bool soundOnCooldown = false;
    bool isPlaying = false, canPlay = true;  // it swings; and may go on
    bool leftdir = false, moved = false;
    Vec2 prevPos;

    Routine MyMove(float currentAngle, float currentDuration, float direction, int n);  // n: swings left, or -1

    static void Describe(TypeBuilder<ZDEBroom>& type);
    friend TypeAccess;
};
