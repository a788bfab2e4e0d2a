#include "game/wizard/grotto/ZDCWizardShower.h"
#include <cmath>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardShower::Start() {
    FillFromCildren(particle);
    rotateBy = std::abs(rotateBy);  // it is off after a load, and the first tap is to bring water
    for (const Ref<SceneObject>& curtain : {openState, closedState})
        curtain->Get<ZDClickableObject>()->OnPointerDown.Add(this, &ZDCWizardShower::OnPointerDown);
    waterClickable->OnPointerDown.Add(this, &ZDCWizardShower::WaterClickable_OnPointerDown);
    waterClickable->Place().SetAngles(TapAngles());
    SetCurtainOpen(openState->Get<SpriteRenderer>()->IsEnabled());  // as it was left
}

void ZDCWizardShower::OnPointerDown(Object*, Vec2) { SetCurtainOpen(!isOpen); }

void ZDCWizardShower::WaterClickable_OnPointerDown(Object*, Vec2) {
    rotateBy = -rotateBy;
    // It turns to an angle, not by one: quick taps, or a save on the way, would leave it askew.
    Tweens::Start(&waterClickable->Owner(),
                  {.kind = TweenKind::RotateTo, .to = TapAngles(), .time = 0.2f, .local = true});
    if (!particle || !particle->ParticleSystem()) return;
    if (rotateBy < 0) {
        Kit::PlayEffect(particle);
        ac.Loop(*this, loopSound);
        if (Ref<ZDSocket> place = socket.GetTarget<ZDSocket>(); place && place->Count() > 0) SetCurtainOpen(false);
    } else {
        ac.Stop();
        Kit::StopEffect(particle);
    }
}

void ZDCWizardShower::SetCurtainOpen(bool open) {
    isOpen = open;
    for (const Ref<SceneObject>& curtain : {openState, closedState}) {
        bool isShown = (curtain == openState) == open;
        Kit::Enable(curtain->Get<BoxCollider>(), isShown);
        Kit::Enable(curtain->Get<SpriteRenderer>(), isShown);
        for (Transform* barrier : curtain->Place().Children()) barrier->Owner().SetActive(isShown);
    }
}

void ZDCWizardShower::Describe(TypeBuilder<ZDCWizardShower>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardShower");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCWizardShower::socket);
    type.Field("rotateBy", &ZDCWizardShower::rotateBy);
    type.Field("waterClickable", &ZDCWizardShower::waterClickable);
    type.Field("openState", &ZDCWizardShower::openState);
    type.Field("closedState", &ZDCWizardShower::closedState);
    type.Field("loopSound", &ZDCWizardShower::loopSound);
}
template struct Registered<ZDCWizardShower>;
