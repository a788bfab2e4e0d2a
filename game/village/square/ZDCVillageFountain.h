#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// A fountain that a tap turns on and off. Its water pulses while it runs, and is as faint as at first when it stops.
class ZDCVillageFountain : public ZDBehaviour, public IFixture {
public:
    Vec2 fadeLimit{};  // lowest and highest alpha
    float fadeSpeed = 0;
    Vec2 scaleLimit{};  // of the jet
    float scaleSpeed = 0;
    Ref<AudioClip> sound;
    Ref<SpriteRenderer> baseSprite, middleSprite;  // the basin's water and the jet

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { HandlePointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOn = false;
    Kit::Voice ac;
    float stillBase = 0, stillJet = 0;  // how visible the water is at rest
    Vec3 stillSize;

    void HandlePointerDown(Object* sender, Vec2 position);
    void ComeToRest();
    Routine Fading(Ref<SpriteRenderer> water);
    Routine Scaling(Ref<Transform> jet);

    static void Describe(TypeBuilder<ZDCVillageFountain>& type);
    friend TypeAccess;
};
