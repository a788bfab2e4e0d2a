#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// Two buttons for the sky: falling stars and a rainbow. Switching one on switches the other off. It begins with the
/// rainbow.
class ZDCBalconyStarsOrRainbow : public Component, public IFixture {
public:
    Ref<AudioClip> starfallAC;
    Ref<ZDClickableObject> rainbowButton, starsButton;
    Ref<ZDEInstantiateParticleSystem> starfallParticle;
    Ref<SceneObject> rainbowObject;
    float timer = 0;  // seconds for each of the eleven steps of a fade

    int KeptState() const override { return rainbowIsOn ? Rainbow : starfallIsOn ? Stars : Neither; }
    void TakeUpState(int) override;

protected:
    void Start() override;

private:
    enum Sky { Neither, Stars, Rainbow };

    Ref<SpriteRenderer> raindbowSpriteRenderer;
    Kit::Voice audioController;
    bool starfallIsOn = false, rainbowIsOn = true;

    void ClickableObject_Stars_OnPointerDown(Object* sender, Vec2 position);
    void ClickableObject_Rainbow_OnPointerDown(Object* sender, Vec2 position);
    void StartStarfall();
    void ShutDownStarfall();
    Routine StartRaindbow();
    Routine ShutDownRainbow();
    Routine FadeRainbow(bool in);

    static void Describe(TypeBuilder<ZDCBalconyStarsOrRainbow>& type);
    friend TypeAccess;
};
