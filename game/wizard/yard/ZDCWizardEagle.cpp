#include "game/wizard/yard/ZDCWizardEagle.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Taps.h"

void ZDCWizardEagle::Start() {
    if (!flyHere1 || !flyHere2 || !flyHere3 || !flyHere4 || !leftWing || !rightWing)
        return Kit::ReportSetUp("The eagle needs two wings and four points to fly to", this);
    Kit::OnTap(this, &ZDCWizardEagle::Clickable_OnPointerDown);
    Kit::RestNowAndBeforeSaves(this, &ZDCWizardEagle::Rest);
}

void ZDCWizardEagle::Clickable_OnPointerDown(Object*, Vec2) {
    if (isFlying) return;
    SetFlying(true);
    StartRoutine(FlapWings());
    StartRoutine(FlyEagle());
}

void ZDCWizardEagle::SetFlying(bool flying) {
    isFlying = flying;
    if (auto body = Owner().Get<SpriteRenderer>()) body->sprite = flying ? eagleFly : eagleIdle;
    if (auto group = Owner().Get<SortingGroup>()) group->sortingOrder = flying ? 32000 : 11;
    Kit::Show(leftWing, flying);
    Kit::Show(rightWing, flying);
    flying ? ac.Loop(*this, flySound) : ac.Stop();
}

Routine ZDCWizardEagle::FlapWings() {
    auto turn = [](SceneObject* wing, float angle) {
        Tweens::Start(
            wing,
            {.kind = TweenKind::RotateTo, .to = Vec3{0, 0, angle}, .time = 0.25f, .ease = Ease::InQuad, .local = true});
    };
    for (bool down = true;; down = !down) {
        turn(leftWing, down ? 15 : 335);
        turn(rightWing, down ? 335 : 15);
        co_await Seconds(0.25f);
    }
}

Routine ZDCWizardEagle::FlyEagle() {
    const std::vector<Ref<Transform>> points{flyHere1, flyHere2, flyHere3, flyHere4};
    for (size_t i = 0; i < points.size(); ++i) {
        if (i == 2) Place().SetScale({-1, 1, 1});
        Tweens::Start(&Owner(), {.to = points[i]->WorldPosition(), .time = 3, .ease = Ease::Linear});
        co_await Seconds(3);
    }
    Rest();
}

void ZDCWizardEagle::Rest() {
    Kit::StopShow(*this);
    Place().SetScale({1, 1, 1});
    Place().SetWorldPosition(flyHere4->WorldPosition());
    leftWing->Place().SetAngles({0, 0, 0});
    rightWing->Place().SetAngles({0, 0, 0});
    SetFlying(false);
}

void ZDCWizardEagle::Describe(TypeBuilder<ZDCWizardEagle>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardEagle");
    type.Base<ZDBehaviour>();
    type.Field("flySound", &ZDCWizardEagle::flySound);
    type.Field("leftWing", &ZDCWizardEagle::leftWing);
    type.Field("rightWing", &ZDCWizardEagle::rightWing);
    type.Field("eagleIdle", &ZDCWizardEagle::eagleIdle);
    type.Field("eagleFly", &ZDCWizardEagle::eagleFly);
    type.Field("flyHere1", &ZDCWizardEagle::flyHere1);
    type.Field("flyHere2", &ZDCWizardEagle::flyHere2);
    type.Field("flyHere3", &ZDCWizardEagle::flyHere3);
    type.Field("flyHere4", &ZDCWizardEagle::flyHere4);
}
template struct Registered<ZDCWizardEagle>;
