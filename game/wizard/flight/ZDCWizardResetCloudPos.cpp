#include "game/wizard/flight/ZDCWizardResetCloudPos.h"
#include <algorithm>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/content/ContentName.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/kit/Objects.h"
#include "game/wizard/flight/ZDCWizardMinigameManager.h"

static const ContentName<ZDCWizardResetCloudPos> ObstaclePart("obs", NameOf::PartOfObject),
    FloorPart("floor", NameOf::PartOfObject);

namespace {
using FlyingGame = ZDCWizardMinigameManager;

void PutAtX(SceneObject& object, float x) {
    Vec3 position = object.Place().WorldPosition();
    object.Place().SetWorldPosition({x, position.y, position.z});
}

// A crash may come between the moment when a thing is put back and the moment when it is to slide on.
bool IsRunGoingOn() { return FlyingGame::Instance && !FlyingGame::Instance->isDead; }
}

void ZDCWizardResetCloudPos::TriggerBegan(Collider&, Collider& other) {
    SceneObject& part = other.Owner();
    if (part.Above<ZDDraggableObject>()) return;  // a toy that falls past is no cloud: it would slide off for good
    SceneObject& whole = part.Place().Parent() ? part.Place().Parent()->Owner() : part;
    Tweens::Stop(&part);
    if (Kit::NameContains(part.name, ObstaclePart)) {
        Tweens::Stop(&whole);
        StartRoutine(CheckFarestObstacle(&whole));
    } else if (Kit::NameContains(part.name, FloorPart)) {
        Tweens::Stop(&whole);
        PutAtX(whole, FlyingGame::ViewRight());
        StartRoutine(MoveAgainCloud(&whole));
    } else {
        PutAtX(part, FlyingGame::ViewRight() + Chance().Between(1.f, 3.f));
        StartRoutine(MoveAgainCloud(&part));
    }
}

Routine ZDCWizardResetCloudPos::CheckFarestObstacle(Ref<SceneObject> obstacle) {
    co_await EndOfFrame{};
    if (!obstacle || !FlyingGame::Instance) co_return;
    float maxX = 0;
    for (const RSceneObject& entry : FlyingGame::Instance->obstacles)
        if (entry.IsAssigned()) maxX = std::max(maxX, entry.Target()->Place().WorldPosition().x);
    PutAtX(*obstacle, maxX + FlyingGame::ObstacleSpacing);
    StartRoutine(MoveAgainObstacle(obstacle));
}

Routine ZDCWizardResetCloudPos::MoveAgainCloud(Ref<SceneObject> cloud) {
    co_await EndOfFrame{};
    if (IsRunGoingOn()) FlyingGame::CloudMovement(cloud);
}

Routine ZDCWizardResetCloudPos::MoveAgainObstacle(Ref<SceneObject> obstacle) {
    co_await EndOfFrame{};
    if (IsRunGoingOn()) FlyingGame::MoveObstacles(obstacle);
}

void ZDCWizardResetCloudPos::Describe(TypeBuilder<ZDCWizardResetCloudPos>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardResetCloudPos");
    type.Base<ZDBehaviour, ContactReceiver>();
}
template struct Registered<ZDCWizardResetCloudPos>;
