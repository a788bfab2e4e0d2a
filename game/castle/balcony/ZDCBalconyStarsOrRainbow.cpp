#include "game/castle/balcony/ZDCBalconyStarsOrRainbow.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCBalconyStarsOrRainbow::Start() {
    if (rainbowObject) raindbowSpriteRenderer = rainbowObject->Get<SpriteRenderer>();
    if (starsButton)
        starsButton->OnPointerDown.Add(this, &ZDCBalconyStarsOrRainbow::ClickableObject_Stars_OnPointerDown);
    if (rainbowButton)
        rainbowButton->OnPointerDown.Add(this, &ZDCBalconyStarsOrRainbow::ClickableObject_Rainbow_OnPointerDown);
}

void ZDCBalconyStarsOrRainbow::ClickableObject_Stars_OnPointerDown(Object*, Vec2) {
    if (starfallIsOn) return ShutDownStarfall();
    if (rainbowIsOn) StartRoutine(ShutDownRainbow());
    StartStarfall();
}

void ZDCBalconyStarsOrRainbow::ClickableObject_Rainbow_OnPointerDown(Object*, Vec2) {
    if (starfallIsOn) ShutDownStarfall();
    StartRoutine(rainbowIsOn ? ShutDownRainbow() : StartRaindbow());
}

// The scene starts with the rainbow.
void ZDCBalconyStarsOrRainbow::TakeUpState(int state) {
    if (state == Stars) ClickableObject_Stars_OnPointerDown(nullptr, {});
    else ClickableObject_Rainbow_OnPointerDown(nullptr, {});
}

void ZDCBalconyStarsOrRainbow::StartStarfall() {
    starfallIsOn = true;
    audioController.Loop(*this, starfallAC);
    Kit::PlayEffect(starfallParticle);
}

void ZDCBalconyStarsOrRainbow::ShutDownStarfall() {
    starfallIsOn = false;
    audioController.Stop();
    Kit::StopEffect(starfallParticle);
}

Routine ZDCBalconyStarsOrRainbow::StartRaindbow() { return FadeRainbow(true); }
Routine ZDCBalconyStarsOrRainbow::ShutDownRainbow() { return FadeRainbow(false); }

// Fades may overlap. All are equally long, so the newest has the last word.
Routine ZDCBalconyStarsOrRainbow::FadeRainbow(bool in) {
    rainbowIsOn = in;
    for (int step = 0; step <= 10; ++step) {
        co_await Seconds(timer);
        float alpha = static_cast<float>(in ? step : 10 - step) / 10;
        if (raindbowSpriteRenderer) raindbowSpriteRenderer->color = {255, 255, 255, alpha};  // drawn as white
    }
}

void ZDCBalconyStarsOrRainbow::Describe(TypeBuilder<ZDCBalconyStarsOrRainbow>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBalconyStarsOrRainbow");
    type.Base<Component>();
    type.Field("starfallAC", &ZDCBalconyStarsOrRainbow::starfallAC);
    type.Field("rainbowButton", &ZDCBalconyStarsOrRainbow::rainbowButton);
    type.Field("starsButton", &ZDCBalconyStarsOrRainbow::starsButton);
    type.Field("starfallParticle", &ZDCBalconyStarsOrRainbow::starfallParticle);
    type.Field("rainbowObject", &ZDCBalconyStarsOrRainbow::rainbowObject);
    type.Field("timer", &ZDCBalconyStarsOrRainbow::timer);
}
template struct Registered<ZDCBalconyStarsOrRainbow>;
