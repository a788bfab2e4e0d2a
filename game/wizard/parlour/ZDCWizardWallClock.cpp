#include "game/wizard/parlour/ZDCWizardWallClock.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

static void TurnClockHand(SceneObject* hand, Tween turn) {
    turn.kind = TweenKind::RotateBy;
    turn.ease = Ease::Linear;
    if (hand) Tweens::Start(hand, turn);
}

void ZDCWizardWallClock::Start() {
    Kit::OnTap(this, &ZDCWizardWallClock::HandlePointerDown);
    RotateSlowly();
}

void ZDCWizardWallClock::RotateSlowly() {
    racing = {};
    Kit::Enable(bird, false);
    TurnClockHand(little, {.to = OnlyZ(-1), .speed = 10, .loop = TweenLoop::Loop});
    TurnClockHand(big, {.to = OnlyZ(-1), .speed = 100, .loop = TweenLoop::Loop});
}

void ZDCWizardWallClock::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, sound);
    racing = Kit::TapLock(Owner());
    Kit::Enable(bird);
    Tweens::Stop(&Owner());
    TurnClockHand(little, {.to = OnlyZ(-2), .speed = 450});
    TurnClockHand(big, {.to = OnlyZ(-2), .speed = 400, .then = {this, &ZDCWizardWallClock::RotateSlowly}});
}

void ZDCWizardWallClock::Describe(TypeBuilder<ZDCWizardWallClock>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWallClock");
    type.Base<ZDBehaviour>();
    type.Field("little", &ZDCWizardWallClock::little);
    type.Field("big", &ZDCWizardWallClock::big);
    type.Field("bird", &ZDCWizardWallClock::bird);
    type.Field("sound", &ZDCWizardWallClock::sound);
    type.Method("RotateSlowly", &ZDCWizardWallClock::RotateSlowly);
}
template struct Registered<ZDCWizardWallClock>;
