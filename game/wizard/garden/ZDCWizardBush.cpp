#include "game/wizard/garden/ZDCWizardBush.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardBush::Start() {
    FillFromCildren(particle);
    Kit::OnTap(this, &ZDCWizardBush::Clickable_OnPointerDown);
    if (std::exchange(isGrowing, false)) ++currentState;  // the game ended before it had grown
    ShowStage();
    if (IsFullGrown()) StartRoutine(Reset());
}

bool ZDCWizardBush::IsFullGrown() const { return currentState >= Kit::Count(Kit::At(states, radnomBush).states) - 1; }

void ZDCWizardBush::ShowStage() {
    int kind = currentState == 0 ? 0 : radnomBush;
    Kit::FlipBook(Owner().Get<SpriteRenderer>(), Kit::At(states, kind).states).Show(currentState);
}

void ZDCWizardBush::Clickable_OnPointerDown(Object*, Vec2) {
    if (!isGrowing) CheckState();
}

void ZDCWizardBush::CheckState() {
    if (currentState == 0) radnomBush = Chance().Below(0, Kit::Count(states));
    if (IsFullGrown() || !particle || !particle->particleSys) return;
    Kit::RestartEffect(particle);
    StartRoutine(ChangeState());
}

Routine ZDCWizardBush::ChangeState() {
    isGrowing = true;
    co_await Seconds(1);
    isGrowing = false;
    ++currentState;
    ShowStage();
    if (!IsFullGrown()) co_return;
    Kit::PlaySoundAt(*this, doneSound);
    StartRoutine(Reset());
}

Routine ZDCWizardBush::Reset() {
    co_await Seconds(60);
    currentState = 0;
    ShowStage();
}

void ZDCWizardBush::BasicBush::Describe(TypeBuilder<BasicBush>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBush+BasicBush");
    type.Field("states", &BasicBush::states);
}
template struct Registered<ZDCWizardBush::BasicBush>;

void ZDCWizardBush::Describe(TypeBuilder<ZDCWizardBush>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardBush");
    type.Base<ZDBehaviour>();
    type.Field("states", &ZDCWizardBush::states);
    type.Field("currentState", &ZDCWizardBush::currentState);
    type.Field("radnomBush", &ZDCWizardBush::radnomBush);
    type.WorkedOut("isDone", &ZDCWizardBush::IsFullGrown);
    type.Field("doneSound", &ZDCWizardBush::doneSound);
    type.Field("isGrowing", &ZDCWizardBush::isGrowing);
}
template struct Registered<ZDCWizardBush>;
