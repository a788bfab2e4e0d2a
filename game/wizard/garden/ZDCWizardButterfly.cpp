#include "game/wizard/garden/ZDCWizardButterfly.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"

void ZDCWizardButterfly::Start() {
    ShowClosed(false);
    Kit::OnTap(this, &ZDCWizardButterfly::HandlePointerDown);
}

void ZDCWizardButterfly::ShowClosed(bool isClosed) {
    Kit::Show(closed, isClosed);
    Kit::Show(normal, !isClosed);
}

void ZDCWizardButterfly::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, sound);
    StartRoutine(Clap());
}

Routine ZDCWizardButterfly::Clap() {
    Kit::TapLock lock(Owner());
    for (int clap = 0; clap < 4; ++clap) {
        ShowClosed(true);
        co_await Seconds(0.1f);
        ShowClosed(false);
        co_await Seconds(0.1f);
    }
}

void ZDCWizardButterfly::Describe(TypeBuilder<ZDCWizardButterfly>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardButterfly");
    type.Base<ZDBehaviour>();
    type.Field("normal", &ZDCWizardButterfly::normal);
    type.Field("closed", &ZDCWizardButterfly::closed);
    type.Field("sound", &ZDCWizardButterfly::sound);
}
template struct Registered<ZDCWizardButterfly>;
