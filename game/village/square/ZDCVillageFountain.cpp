#include "game/village/square/ZDCVillageFountain.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

namespace {

/// A value that rises to its upper limit, falls to its lower one, and so on.
struct FountainPulse {
    float value;
    bool rises = true;

    float Step(Vec2 limits, float speed) {
        if (rises ? value >= limits.y : value <= limits.x) rises = !rises;
        return value += (rises ? speed : -speed) * Clock::FrameTime;
    }
};

}

void ZDCVillageFountain::Start() {
    Kit::OnTap(this, &ZDCVillageFountain::HandlePointerDown);
    if (baseSprite) stillBase = baseSprite->color.a;
    if (!middleSprite) return;
    stillJet = middleSprite->color.a;
    stillSize = middleSprite->Place().Scale();
}

void ZDCVillageFountain::HandlePointerDown(Object*, Vec2) {
    isOn = !isOn;
    Kit::EachBelow<ZDEInstantiateParticleSystem>(&Owner(), Inactive::Skip, [this](ZDEInstantiateParticleSystem& drops) {
        if (isOn) Kit::PlayEffect(&drops);
        else Kit::StopEffect(&drops);
    });
    if (!isOn) return ComeToRest();
    ac.Loop(*this, sound, 0.7f);
    StartRoutine(Fading(baseSprite));
    StartRoutine(Fading(middleSprite));
    if (middleSprite) StartRoutine(Scaling(&middleSprite->Place()));
}

void ZDCVillageFountain::ComeToRest() {
    ac.Stop();
    StopRoutines();
    if (baseSprite) baseSprite->color.a = stillBase;
    if (!middleSprite) return;
    middleSprite->color.a = stillJet;
    middleSprite->Place().SetScale(stillSize);
}

Routine ZDCVillageFountain::Fading(Ref<SpriteRenderer> water) {
    for (FountainPulse alpha{water ? water->color.a : 0}; water;) {
        water->color.a = alpha.Step(fadeLimit, fadeSpeed);
        co_await NextFrame();
    }
}

Routine ZDCVillageFountain::Scaling(Ref<Transform> jet) {
    for (FountainPulse scale{jet->Scale().x}; jet;) {
        float size = scale.Step(scaleLimit, scaleSpeed);
        jet->SetScale({size, size, size});
        co_await NextFrame();
    }
}

void ZDCVillageFountain::Describe(TypeBuilder<ZDCVillageFountain>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageFountain");
    type.Base<ZDBehaviour>();
    type.Field("fadeLimit", &ZDCVillageFountain::fadeLimit);
    type.Field("fadeSpeed", &ZDCVillageFountain::fadeSpeed);
    type.Field("scaleLimit", &ZDCVillageFountain::scaleLimit);
    type.Field("scaleSpeed", &ZDCVillageFountain::scaleSpeed);
    type.Field("sound", &ZDCVillageFountain::sound);
    type.Field("baseSprite", &ZDCVillageFountain::baseSprite);
    type.Field("middleSprite", &ZDCVillageFountain::middleSprite);
}
template struct Registered<ZDCVillageFountain>;
