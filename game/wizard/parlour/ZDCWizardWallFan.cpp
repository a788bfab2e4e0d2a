#include "game/wizard/parlour/ZDCWizardWallFan.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardWallFan::Start() {
    FillFromCildren(psPos);
    Kit::OnTap(this, &ZDCWizardWallFan::HandlePointerDown);
}

void ZDCWizardWallFan::HandlePointerDown(Object*, Vec2) {
    isOn = !isOn;
    if (isOn) {
        ac.Loop(*this, sound);
        Kit::PlayEffect(psPos);
        StartRoutine(PlayAnimation());
    } else {
        ac.Stop();
        Kit::StopEffect(psPos);
        StopRoutines();
        ShowOnly(0);
    }
}

Routine ZDCWizardWallFan::PlayAnimation() {
    for (int frame = 1;; frame = frame % 3 + 1) {
        ShowOnly(frame);
        co_await Seconds(0.1f);
    }
}

void ZDCWizardWallFan::ShowOnly(int state) {
    Kit::Enable(offState, state == 0);
    Kit::Enable(onState, state == 1);
    Kit::Enable(onState2, state == 2);
    Kit::Enable(onState3, state == 3);
}

void ZDCWizardWallFan::Describe(TypeBuilder<ZDCWizardWallFan>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWallFan");
    type.Base<ZDBehaviour>();
    type.Field("isOn", &ZDCWizardWallFan::isOn);
    type.Field("offState", &ZDCWizardWallFan::offState);
    type.Field("onState", &ZDCWizardWallFan::onState);
    type.Field("onState2", &ZDCWizardWallFan::onState2);
    type.Field("onState3", &ZDCWizardWallFan::onState3);
    type.Field("sound", &ZDCWizardWallFan::sound);
}
template struct Registered<ZDCWizardWallFan>;
