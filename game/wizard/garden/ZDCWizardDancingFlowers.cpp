#include "game/wizard/garden/ZDCWizardDancingFlowers.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardDancingFlowers::Start() {
    Fill(spriteRenderer);
    Kit::OnTap(this, &ZDCWizardDancingFlowers::Clickable_OnPointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardDancingFlowers::Rest);
}

void ZDCWizardDancingFlowers::Rest() {
    StopRoutines();
    isDancing = false;
    Kit::FlipBook(spriteRenderer, sprites).Show(0);
}

void ZDCWizardDancingFlowers::Clickable_OnPointerDown(Object*, Vec2) {
    if (!isDancing) Dance();
}

void ZDCWizardDancingFlowers::Dance() {
    StopRoutines();
    StartRoutine(YDance());
}

Routine ZDCWizardDancingFlowers::YDance() {
    constexpr float FrameSeconds = 0.05f;
    isDancing = true;
    Kit::PlaySoundAt(*this, sound);
    Kit::FlipBook frames(spriteRenderer, sprites);
    int last = frames.Count() - 1;
    co_await Seconds(FrameSeconds);
    if (last > 0) co_await frames.Play(*this, 1, last, FrameSeconds);
    if (last > 0 && backwardAnimation) co_await frames.Play(*this, last, 1, FrameSeconds);
    Rest();
}

void ZDCWizardDancingFlowers::Describe(TypeBuilder<ZDCWizardDancingFlowers>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDancingFlowers");
    type.Base<ZDBehaviour>();
    type.Field("sprites", &ZDCWizardDancingFlowers::sprites);
    type.Field("backwardAnimation", &ZDCWizardDancingFlowers::backwardAnimation);
    type.Field("sound", &ZDCWizardDancingFlowers::sound);
    type.Method("Dance", &ZDCWizardDancingFlowers::Dance);
}
template struct Registered<ZDCWizardDancingFlowers>;
