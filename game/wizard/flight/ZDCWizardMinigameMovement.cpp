#include "game/wizard/flight/ZDCWizardMinigameMovement.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/world/ZDRoom.h"
#include "game/wizard/flight/ZDCWizardMinigameManager.h"

void ZDCWizardMinigameMovement::Start() {
    if (screenClickable) screenClickable->OnPointerDown.Add(this, &ZDCWizardMinigameMovement::HandleTap);
    firstClick = true;
}

void ZDCWizardMinigameMovement::GetReady() {
    if (Ref<Body> body = Owner().Get<Body>()) body->SetBodyType(BodyType::Dynamic);
    Freeze();
    SetCollider(true);
    TakeTaps(true);
    firstClick = true;
}

void ZDCWizardMinigameMovement::Freeze() {
    Ref<Body> body = Owner().Get<Body>();
    if (!body) return;
    body->SetConstraints(Body::FreezeX | Body::FreezeY);
    body->SetAngularVelocity(0);
}

void ZDCWizardMinigameMovement::TakeTaps(bool takes) {
    if (screenClickable) screenClickable->SetCollider(takes);
}

void ZDCWizardMinigameMovement::HandleTap(Object*, Vec2) {
    Ref<Body> body = Owner().Get<Body>();
    if (!body || !Active()) return;
    if (std::exchange(firstClick, false)) {
        if (Ref<ZDRoom> room = Owner().Above<ZDRoom>())
            wmanager = room->Owner().Below<ZDCWizardMinigameManager>(Inactive::Include);
        if (wmanager) {
            wmanager->StartGame();
            wmanager->StartScrolling();
        }
    }
    body->SetConstraints(Body::FreezeX);
    body->SetVelocity({0, 0});
    body->AddForce({0, static_cast<float>(forceToAdd)}, ForceMode::Impulse);
}

void ZDCWizardMinigameMovement::Describe(TypeBuilder<ZDCWizardMinigameMovement>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMinigameMovement");
    type.Base<ZDInteractive>();
    type.Field("screenClickable", &ZDCWizardMinigameMovement::screenClickable);
    type.Field("forceToAdd", &ZDCWizardMinigameMovement::forceToAdd);
    type.Field("firstClick", &ZDCWizardMinigameMovement::firstClick);
}
template struct Registered<ZDCWizardMinigameMovement>;
