#include "game/wizard/yard/ZDCWizardWorm.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"

void ZDCWizardWorm::Start() {
    if (upPos.empty()) return Kit::ReportSetUp("The worm needs a hole", this);
    currentUpPos = upPos.front();
    Kit::OnTap(this, &ZDCWizardWorm::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardWorm::Rest);
}

void ZDCWizardWorm::Rest() {
    Kit::StopShow(*this);
    Place().SetWorldPosition(currentUpPos);
    isDown = false;
}

void ZDCWizardWorm::HandlePointerDown(Object*, Vec2) {
    if (isDown) return;
    isDown = true;
    Kit::PlaySoundAt(*this, goDownSound);
    Tweens::Start(&Owner(), {.to = Below(currentUpPos), .time = 0.3f});
    StartRoutine(DoUp());
}

Routine ZDCWizardWorm::DoUp() {
    Kit::TapLock lock(Owner());
    currentUpPos = Kit::AnyOf(upPos);
    StartRoutine(MoveWorm(currentUpPos));
    co_await Seconds(static_cast<float>(Chance().Between(3, 4)));
    Tweens::Start(&Owner(), {.to = currentUpPos, .time = 0.3f});
    Kit::PlaySoundAt(*this, comeUpSound);
    isDown = false;
}

Routine ZDCWizardWorm::MoveWorm(Vec3 hole) {
    co_await Seconds(0.3f);
    Tweens::Stop(&Owner());  // a last step of the dive would pull it back to the old hole
    Place().SetWorldPosition(Below(hole));
}

void ZDCWizardWorm::Describe(TypeBuilder<ZDCWizardWorm>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWorm");
    type.Base<ZDBehaviour>();
    type.Field("upPos", &ZDCWizardWorm::upPos);
    type.Field("goDownSound", &ZDCWizardWorm::goDownSound);
    type.Field("comeUpSound", &ZDCWizardWorm::comeUpSound);
    type.Field("downPosOffset", &ZDCWizardWorm::downPosOffset);
}
template struct Registered<ZDCWizardWorm>;
