#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEDinoBones;

/// A brush that rocks to and fro and cleans a bone, step by step, while its bristles are held over it. Once that is
/// clean it stops as it is, until it leaves the bone. Its origin is the tip of the bristles.
class ZDEBrushForDinos : public ZDInteractive {
public:
    Ref<AudioClip> brushingSound;
    bool hasBeenCalled = false;  // is brushing
    float animSpeed = 1;         // seconds for each step
    Vec3 defaultRotation{};      // of its picture, taken at the start

protected:
    void Start() override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    Transform& Picture();
    Ref<ZDEDinoBones> BoneUnderBristles() const;  // a muddy one, if there is any
    void StopBrushing();
    void Rest();
    Routine CleanDinoBone(Ref<ZDEDinoBones> bones);
    Routine MovingAnimation();
    Routine YTurnBy(float degrees, float seconds);

    static void Describe(TypeBuilder<ZDEBrushForDinos>& type);
    friend TypeAccess;
};
