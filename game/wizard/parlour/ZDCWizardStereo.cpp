#include "game/wizard/parlour/ZDCWizardStereo.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"
#include "game/wizard/parlour/ZDCWizardRadio.h"

void ZDCWizardStereo::Start() {
    FillFromCildren(psPos);
    isOn = false;  // it is silent after a load, and the first tap is to be heard
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    Kit::OnTap(this, &ZDCWizardStereo::HandlePointerDown);
}

void ZDCWizardStereo::Play() {
    if (auto radio = Scenes::First<ZDCWizardRadio>()) radio->TurnOff();
    ac.Loop(*this, Kit::AnyOf(sounds));
    Kit::Enable(Owner().Get<RoomTuneDucker>());
    SetCollider(true);
    Kit::PlayEffect(psPos);
    isOn = true;
}

void ZDCWizardStereo::Stop() {
    Silence();
    SetCollider(false);
}

void ZDCWizardStereo::Silence() {
    ac.Stop();
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    Kit::StopEffect(psPos);
    isOn = false;
}

void ZDCWizardStereo::HandlePointerDown(Object*, Vec2) { isOn ? Silence() : Play(); }

void ZDCWizardStereo::Describe(TypeBuilder<ZDCWizardStereo>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardStereo");
    type.Base<ZDBehaviour>();
    type.Field("isOn", &ZDCWizardStereo::isOn);
    type.Field("sounds", &ZDCWizardStereo::sounds);
    type.Method("Play", &ZDCWizardStereo::Play);
    type.Method("Stop", &ZDCWizardStereo::Stop);
}
template struct Registered<ZDCWizardStereo>;
