#include "game/wizard/garden/ZDCWizardBatHole.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardBatHole::Start() {
    Fill(sr);
    FillFromCildren(psPos);
    Kit::OnTap(this, &ZDCWizardBatHole::HandlePointerDown);
    StartRoutine(Blink());
}

Routine ZDCWizardBatHole::Blink() {
    for (;;) {
        Kit::Enable(sr, false);
        co_await Seconds(static_cast<float>(Chance().Between(5, 6)));
        Kit::Enable(sr);
        co_await Seconds(2);
    }
}

void ZDCWizardBatHole::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, batsSound);
    StopRoutines();
    StartRoutine(Blink());
    Kit::RestartEffect(psPos);
    Kit::LockTapsFor(Owner(), 5);
}

void ZDCWizardBatHole::Describe(TypeBuilder<ZDCWizardBatHole>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBatHole");
    type.Base<ZDBehaviour>();
    type.Field("batsSound", &ZDCWizardBatHole::batsSound);
}
template struct Registered<ZDCWizardBatHole>;
