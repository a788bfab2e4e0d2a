#include "game/wizard/bedroom/ZDCWizardWizardBedroomBird.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Children.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCWizardWizardBedroomBird> BirdRoom("WizardBedRoom", GameName::Room),
    TurningPoint("rotate", NameOf::PartOfObject);

void ZDCWizardWizardBedroomBird::Start() {
    child1 = Kit::ChildAt(Owner(), 0);
    child2 = Kit::ChildAt(Owner(), 1);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardWizardBedroomBird::HandleRoomChanged);
}

void ZDCWizardWizardBedroomBird::HandleRoomChanged(RoomInformations* room) {
    StopRoutines();
    if (!room || room->RoomName != BirdRoom || pointsToFly.empty()) return;
    Place().SetWorldPosition(pointsToFly.back()->Place().WorldPosition());
    Place().SetScale({1, 1, 1});
    currentState = 0;
    StartRoutine(FlyBird());
    FlyPoints();
}

Routine ZDCWizardWizardBedroomBird::FlyBird() {
    for (bool isFirst = true;; isFirst = !isFirst) {
        Kit::Show(child1, isFirst);
        Kit::Show(child2, !isFirst);
        co_await Seconds(0.16f);
    }
}

void ZDCWizardWizardBedroomBird::FlyPoints() {
    Vec3 next = Kit::At(pointsToFly, currentState)->Place().WorldPosition();
    currentState = Kit::Wrapped(currentState + 1, Kit::Count(pointsToFly));
    Tweens::Stop(&Owner());  // else a glide that equals the running one would be dropped
    Tweens::Start(
        &Owner(),
        {.to = next, .speed = 0.2f, .ease = Ease::Linear, .then = {this, &ZDCWizardWizardBedroomBird::CompleteFly}});
}

void ZDCWizardWizardBedroomBird::CompleteFly() {
    if (pointsToFly.empty()) return;
    if (Kit::NameContains(Kit::At(pointsToFly, currentState)->name, TurningPoint)) Place().SetScale({-Scale().x, 1, 1});
    FlyPoints();
}

void ZDCWizardWizardBedroomBird::Describe(TypeBuilder<ZDCWizardWizardBedroomBird>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardWizardBedroomBird");
    type.Base<ZDBehaviour>();
    type.Field("pointsToFly", &ZDCWizardWizardBedroomBird::pointsToFly);
    type.Method("CompleteFly", &ZDCWizardWizardBedroomBird::CompleteFly);
}
template struct Registered<ZDCWizardWizardBedroomBird>;
