#include "game/wizard/parlour/ZDCWizardSingingElephant.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

namespace {
constexpr float HandleUp = -0.592f, HandleDown = -0.82f;
}

void ZDCWizardSingingElephant::Start() {
    if (!handle) return Kit::ReportSetUp("The singing elephant needs a handle", this);
    Kit::OnTap(this, &ZDCWizardSingingElephant::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardSingingElephant::Rest);
}

void ZDCWizardSingingElephant::Rest() {
    Kit::StopShow(*this);
    Vec3 at = handle->Place().Position();
    handle->Place().SetPosition({at.x, HandleUp, at.z});
    clicked = false;
}

void ZDCWizardSingingElephant::HandlePointerDown(Object*, Vec2) {
    if (clicked) return;
    clicked = true;
    StartRoutine(PlayAndMoveBack());
    Tweens::Start(handle, {.to = OnlyY(HandleDown), .time = 0.5f, .ease = Ease::OutSine, .local = true});
}

Routine ZDCWizardSingingElephant::PlayAndMoveBack() {
    co_await Seconds(0.5f);
    Kit::PlaySoundAt(*this, elephantSound);
    co_await Seconds(0.3f);
    Tweens::Start(handle, {.to = OnlyY(HandleUp),
                           .time = 2,
                           .ease = Ease::InSine,
                           .local = true,
                           .then = {this, &ZDCWizardSingingElephant::Reset}});
}

void ZDCWizardSingingElephant::Reset() {
    Log::Info("stop music");
    clicked = false;
}

void ZDCWizardSingingElephant::Describe(TypeBuilder<ZDCWizardSingingElephant>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSingingElephant");
    type.Base<ZDBehaviour>();
    type.Field("handle", &ZDCWizardSingingElephant::handle);
    type.Field("elephantSound", &ZDCWizardSingingElephant::elephantSound);
    type.Method("Reset", &ZDCWizardSingingElephant::Reset);
}
template struct Registered<ZDCWizardSingingElephant>;
