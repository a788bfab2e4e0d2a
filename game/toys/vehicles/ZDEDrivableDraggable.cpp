#include "game/toys/vehicles/ZDEDrivableDraggable.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

namespace {
constexpr float ShortestSteer = 0.1f;  // a finger that moves less keeps the old target
constexpr float RollGrowth = 0.001f;
}

ZDEDrivableDraggable::ZDEDrivableDraggable() { inertiaForce = 1; }

void ZDEDrivableDraggable::Start() {
    using Self = ZDEDrivableDraggable;
    Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>();
    if (!draggable) return;
    draggable->roomIgnoreInterogations.Add(this, &Self::IgnoresRoom);
    draggable->Physics()->SetSimulated(true);
    draggable->Physics()->SetKinematic(true);

    // A rider that a load has put back brings clickables of its own.
    Kit::EachBelow<ZDClickableObject>(&Owner(), Inactive::Include, [&](ZDClickableObject& each) {
        if (!clickBlocker && each.Owner().Above<ZDDraggableObject>() == draggable) clickBlocker = &each;
    });
    if (clickBlocker) {
        clickBlocker->OnPointerDown.Add(this, &Self::OnPointerDownHandler);
        clickBlocker->OnPointerHold.Add(this, &Self::OnPointerHoldHandler);
        clickBlocker->OnPointerUp.Add(this, &Self::OnPointerUpHandler);
        clickBlocker->SetActive(false);
    }

    FillFromCildren(charSocket);
    driving = false;  // no finger is on it, whatever a save says
    if (charSocket && !requireCharacter) charSocket->maxAcceptedItems = 0;
    if (!charSocket || !requireCharacter) return;
    charSocket->OnReceivedObject.Add(this, &Self::SeatChanged);
    charSocket->OnRemovedObject.Add(this, &Self::SeatChanged);
    charSocket->draggableIgnoreInterogations.Add(this, &Self::SeatIgnores);
    draggable->socketIgnoreInterogations.Add(this, &Self::IgnoresSocket);
    ZDSharing::Instance().onAfterLoad.Add(this, &Self::LookAtSeat);  // a rider that has moved away goes without a word
}

// ---- the seat

Ref<ZDECharacterController> ZDEDrivableDraggable::character() const {
    return Kit::HeldBy<ZDECharacterController>(charSocket);
}
bool ZDEDrivableDraggable::constrainMovement() const { return charSocket && requireCharacter && !character(); }

void ZDEDrivableDraggable::SeatChanged(Object*, ZDDraggableObject*) { LookAtSeat(); }

void ZDEDrivableDraggable::LookAtSeat() {
    if (clickBlocker) clickBlocker->SetActive(character());
    goingLeft = Scale().x > 0;
    if (character()) return;
    Draggable()->lockPosition = driving = false;
    StopRoll();
}

bool ZDEDrivableDraggable::IgnoresRoom(RoomInformations*) { return !constrainMovement(); }
bool ZDEDrivableDraggable::IgnoresSocket(ZDSocket*) { return Kit::HeldBy<ZDDraggableObject>(charSocket); }
bool ZDEDrivableDraggable::SeatIgnores(ZDDraggableObject*, Vec2) { return Draggable()->isMoving || !RegionBelow(); }

// Asked anew each time: a mark set by trigger reports is lost where the vehicle leaves one of two colliders.
Ref<Collider> ZDEDrivableDraggable::RegionBelow() {
    std::array<Ref<Collider>, 1> hit;
    engine::Physics::Overlap(*Draggable()->Physics()->DraggableCollider(), layer, hit);
    return hit[0];
}

// ---- fingers

void ZDEDrivableDraggable::OnPointerDown(Object*, Vec2 position) {
    if (constrainMovement()) return;
    previousPointer = target = position;
    Draggable()->lockPosition = driving = character();
    if (driving) TakeOverFromPhysics();
    StartEngine();
    CancelCalls(&ZDEDrivableDraggable::StopSlide);
    StopRoll();
}

void ZDEDrivableDraggable::OnPointerHold(Object*, Vec2 position) {
    if (constrainMovement() || (position - previousPointer).Length() < ShortestSteer) return;
    goingLeft = position.x < previousPointer.x;
    previousPointer = target = position;
}

void ZDEDrivableDraggable::OnPointerUp(Object*, Vec2) {
    if (constrainMovement()) return;
    if (character()) {
        inertia = inertiaForce;
        rollStep = tapSlideSpeed;
    }
    StopEngine();
    SilenceMotor();
}

void ZDEDrivableDraggable::OnTapped(Object*, Vec2) {
    if (!character() || tapped) return;
    tapped = true;
    rollStep = tapSlideSpeed;
    TakeOverFromPhysics();
    target = WorldPosition();
    CallLater(&ZDEDrivableDraggable::StopSlide, tapSlideDuration);
    SetResting(false);
}

void ZDEDrivableDraggable::StopSlide() { tapped = false; }

void ZDEDrivableDraggable::StopRoll() {
    tapped = false;
    inertia = 0;
}

// ---- driving

// It takes a rider as soon as it touches the region, but can be steered only with its origin inside.
void ZDEDrivableDraggable::TakeOverFromPhysics() {
    Draggable()->StayPut();
    Ref<Collider> region = RegionBelow();
    if (!region) return;
    Box bounds = region->Bounds();
    float x = std::max(bounds.Min().x + edgeMargin, std::min(WorldPositionX(), bounds.Max().x - edgeMargin));
    Vec2 inwards = Vec2{x, bounds.center.y} - WorldPosition();
    RayHit edge = engine::Physics::Ray(WorldPosition(), inwards, inwards.Length(), layer);
    if (edge.distance > 0) SetWorldPosition(edge.point + inwards.Normalized() * edgeMargin);
}

void ZDEDrivableDraggable::Update() {
    moveSpeed = 0;
    if (Draggable()->IsUnderFinger()) StopRoll();
    if (driving || inertia > 0 || tapped) {
        Drive();
        StepMotorSound();
    } else {
        SilenceMotor();
        SetResting(true);
    }
}

void ZDEDrivableDraggable::Drive() {
    if (tapped || inertia > 0) {
        target.x = WorldPositionX() + (turnToDirection && !goingLeft ? rollStep : -rollStep);
        rollStep += RollGrowth;
        if (inertia > 0) inertia -= rollStep;
    }
    DriveTowards(target, layer, 0);
    Draggable()->UpdateSorting(ZDUtilities::GetOrderByY(WorldPositionY()), SpriteLayer::S_INTERACTIVE);
}

void ZDEDrivableDraggable::Describe(TypeBuilder<ZDEDrivableDraggable>& type) {
    using Self = ZDEDrivableDraggable;
    type.Name("Game", "Zandrel.Extensions.ZDEDrivableDraggable");
    type.Base<SteeredVehicle>();
    type.Field("requireCharacter", &Self::requireCharacter);
    type.Field("tapSlideDuration", &Self::tapSlideDuration);
    type.Field("tapSlideSpeed", &Self::tapSlideSpeed);
    type.Field("layer", &Self::layer);
    type.Field("charSocket", &Self::charSocket);
    type.WorkedOut("constrainMovement", &Self::constrainMovement);
    type.Field("moveSpeed", &Self::moveSpeed);
    type.Field("driving", &Self::driving);
    type.Method("StopSlide", &Self::StopSlide);
}
template struct Registered<ZDEDrivableDraggable>;
