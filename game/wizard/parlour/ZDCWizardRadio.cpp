#include "game/wizard/parlour/ZDCWizardRadio.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"
#include "game/wizard/parlour/ZDCWizardStereo.h"

void ZDCWizardRadio::Start() {
    FillFromCildren(particle);
    tune = Kit::At(sounds, 0);
    if (antenna) antennaWhenOff = antenna->Place().Angles().z - (isOn ? 360 * rotateBy : 0);
    Kit::OnTap(this, &ZDCWizardRadio::HandlePointerDown);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardRadio::HandleBeforeSave);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardRadio::HandleAfterLoad);
}

void ZDCWizardRadio::HandlePointerDown(Object*, Vec2) {
    isOn = !isOn;
    if (isOn) {
        tune = Kit::At(sounds, Chance().Below(0, std::min(3, Kit::Count(sounds))));
        if (auto stereo = Scenes::First<ZDCWizardStereo>()) stereo->Silence();
    }
    Sound(isOn);
    // It turns to an angle, not by one: quick taps would otherwise wind it further and further.
    if (antenna)
        Tweens::Start(antenna, {.kind = TweenKind::RotateTo, .to = AntennaAngles(), .time = 0.3f, .local = true});
}

void ZDCWizardRadio::TurnOff() {
    if (isOn) HandlePointerDown(this, {});
}

void ZDCWizardRadio::Sound(bool plays) {
    Kit::Enable(Owner().Get<RoomTuneDucker>(), plays);
    plays ? ac.Loop(*this, tune) : ac.Stop();
    plays ? Kit::PlayEffect(particle) : Kit::StopEffect(particle);
}

void ZDCWizardRadio::HandleBeforeSave() {
    Sound(false);
    if (!antenna) return;
    Tweens::Stop(antenna);
    antenna->Place().SetAngles(AntennaAngles());
}

void ZDCWizardRadio::Describe(TypeBuilder<ZDCWizardRadio>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardRadio");
    type.Base<ZDBehaviour>();
    type.Field("antenna", &ZDCWizardRadio::antenna);
    type.Field("isOn", &ZDCWizardRadio::isOn);
    type.Field("rotateBy", &ZDCWizardRadio::rotateBy);
    type.Field("sounds", &ZDCWizardRadio::sounds);
}
template struct Registered<ZDCWizardRadio>;
