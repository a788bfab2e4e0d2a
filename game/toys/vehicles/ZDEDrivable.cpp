#include "game/toys/vehicles/ZDEDrivable.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/kit/Objects.h"
#include "game/toys/vehicles/ZDEDrivableManager.h"

namespace {
constexpr LayerMask DrivableZones = LayerMask::Of(PhysicsLayer::L_DRIVABLE_ZONE);
}

ZDEDrivable::ZDEDrivable() { normalSpeed = slideSpeed = 0.5f; }

void ZDEDrivable::Start() { StartRoutine(YSetUp()); }

Routine ZDEDrivable::YSetUp() {
    while (!ZDEDrivableManager::Instance || !ZDEDrivableManager::Instance->isReady) co_await NextFrame();
    depth = WorldPositionZ();
    if (Ref<Body> body = Clickable()->RigidbodyClickable()) {
        body->SetSimulated(true);
        body->SetBodyType(BodyType::Kinematic);
    }
    if (!sortingPoint || sortingPoint->Parent() != &Place())
        ZDEDrivableManager::Instance->Error("Give a child transform as the <b>Sorting Point</b> of " + Owner().name);
    ZDEDrivableManager::Instance->GetPath(pathKey);  // reports a missing one
    isSetUp = true;
}

void ZDEDrivable::OnPointerDown(Object*, Vec2 position) {
    if (!isSetUp) return;
    driving = true;
    mousePosition = WorldPosition();
    grabOffset = position - mousePosition;
    StartEngine();
}

void ZDEDrivable::OnPointerHold(Object*, Vec2 position) {
    if (!driving) return;
    coasts = inertiaForce > 0;
    mousePosition = position - grabOffset;
    TestGate(position);
}

void ZDEDrivable::OnPointerUp(Object*, Vec2) {
    if (isSetUp) StopEngine();
}

void ZDEDrivable::Update() {
    moveSpeed = 0;
    if (driving || coasts) Drive();
    StepMotorSound();
    if (!driving && moveSpeed == 0 && !IsMotorHeard()) SetResting(true);
}

void ZDEDrivable::Drive() {
    JoinZone();
    DriveTowards(mousePosition, DrivableZones, depth);
    int order = surface ? surface->Order() : ZDUtilities::GetOrderByY(WorldPositionY());
    Clickable()->UpdateSorting(order, SpriteLayer::S_INTERACTIVE);
}

void ZDEDrivable::JoinZone() {
    if (!sortingPoint) return;
    Ref<Collider> zone = engine::Physics::Ray(sortingPoint->WorldPosition(), {}, 0, DrivableZones).collider;
    if (!zone || zone->Place().Parent() == Place().Parent()) return;
    Place().SetParent(zone->Place().Parent());
    surface = ZDPlacementCollider::Under(*this);
}

// The gate is looked for behind whatever else lies under the finger, which mostly is the vehicle itself.
void ZDEDrivable::TestGate(Vec2 pointer) {
    LayerMask touchable = LayerMask::Of(PhysicsLayer::L_INTERACTIVE);
    if (!engine::Physics::Ray(pointer, {}, 0, touchable).collider) timeAtGate = 0;
    Ref<ZDRoomNavigator> gate = Kit::FindAt<ZDRoomNavigator>(pointer, touchable);
    if (gate && StandsAtEdgeFacing(*gate)) ChangeRoom(*gate);
}

// Twice the margin: the vehicle halts up to one margin before the edge, and the line from the gate comes at a slant.
bool ZDEDrivable::StandsAtEdgeFacing(const ZDRoomNavigator& gate) const {
    RayHit edge = engine::Physics::Line(gate.WorldPosition(), WorldPosition(), DrivableZones);
    return edge.collider && (WorldPosition() - edge.point).Length() < 2 * edgeMargin;
}

void ZDEDrivable::ChangeRoom(ZDRoomNavigator& gate) {
    timeAtGate += Clock::FrameTime;
    if (timeAtGate < delayBeforeChangeRoom - Clock::FrameTime / 10 || !ZDEDrivableManager::Instance) return;
    const DrivableManagerNode* node = ZDEDrivableManager::Instance->GetNode(pathKey, &gate);
    Ref<Transform> spawn = node ? node->spawn() : nullptr;
    if (!spawn) return;
    Place().SetWorldPosition(spawn->WorldPosition());
    Place().SetParent(spawn);
    mousePosition = WorldPosition();  // the last target lies in the room that it has left
    gate.ChangeRoomLikeATap();
}

void ZDEDrivable::Describe(TypeBuilder<ZDEDrivable>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDrivable");
    type.Base<SteeredVehicle>();
    type.Field("pathKey", &ZDEDrivable::pathKey);
    type.Field("sortingPoint", &ZDEDrivable::sortingPoint);
    type.Field("delayBeforeChangeRoom", &ZDEDrivable::delayBeforeChangeRoom);
    // For a clickable part that lies in front of a passenger.
    type.Method("OnPointerDown", &ZDEDrivable::OnPointerDown);
    type.Method("OnPointerHold", &ZDEDrivable::OnPointerHold);
    type.Method("OnPointerUp", &ZDEDrivable::OnPointerUp);
}
template struct Registered<ZDEDrivable>;
