#include "game/wizard/yard/ZDCWizardMelodyMushroom.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardMelodyMushroom::Start() {
    if (!FillFromCildren(sr)) return Kit::ReportSetUp("The melody mushroom needs a picture", this);
    restingScale = sr->Place().Scale();
    Kit::OnTap(this, &ZDCWizardMelodyMushroom::HandlePointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardMelodyMushroom::Rest);
}

void ZDCWizardMelodyMushroom::Rest() {
    Kit::StopShow(*this);
    sr->Place().SetScale(restingScale);
    EnableBc2d();
}

void ZDCWizardMelodyMushroom::HandlePointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, sound);
    bouncing = Kit::TapLock(Owner());
    Tweens::Start(&sr->Owner(), {.kind = TweenKind::PunchScale,
                                 .to = OnlyY(0.4f),
                                 .time = 0.25f,
                                 .then = {this, &ZDCWizardMelodyMushroom::EnableBc2d}});
    if (!psPos) return;
    Vec3 at = psPos->WorldPosition();
    if (Ref<SceneObject> effect = Kit::SpawnEffect(psBlueprint, {at.x, at.y})) effect->Place().SetParent(psPos);
}

void ZDCWizardMelodyMushroom::Describe(TypeBuilder<ZDCWizardMelodyMushroom>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMelodyMushroom");
    type.Base<ZDBehaviour>();
    type.Field("psBlueprint", &ZDCWizardMelodyMushroom::psBlueprint);
    type.Field("sound", &ZDCWizardMelodyMushroom::sound);
    type.Field("psPos", &ZDCWizardMelodyMushroom::psPos);
    type.Method("EnableBc2d", &ZDCWizardMelodyMushroom::EnableBc2d);
}
template struct Registered<ZDCWizardMelodyMushroom>;
