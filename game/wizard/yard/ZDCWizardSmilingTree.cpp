#include "game/wizard/yard/ZDCWizardSmilingTree.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Blend.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCWizardSmilingTree::Start() {
    if (!FillFromCildren(spriteRenderer)) return Kit::ReportSetUp("The smiling tree needs a face", this);
    spriteRenderer->color.a = isSmiling ? 0 : 1;
    Kit::OnTap(this, &ZDCWizardSmilingTree::HandlePointerDown);
}

void ZDCWizardSmilingTree::HandlePointerDown(Object*, Vec2) {
    isSmiling = !isSmiling;
    if (isSmiling) Kit::PlaySoundAt(*this, laughSound);
    StopRoutines();
    StartRoutine(Animate(isSmiling));
}

Routine ZDCWizardSmilingTree::Animate(bool fadeOut) {
    for (float t : Kit::Blend(0.25f)) {
        spriteRenderer->color.a = fadeOut ? 1 - t : t;
        co_await NextFrame();
    }
}

void ZDCWizardSmilingTree::Describe(TypeBuilder<ZDCWizardSmilingTree>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSmilingTree");
    type.Base<ZDBehaviour>();
    type.Field("isSmiling", &ZDCWizardSmilingTree::isSmiling);
    type.Field("laughSound", &ZDCWizardSmilingTree::laughSound);
}
template struct Registered<ZDCWizardSmilingTree>;
