#include "game/toys/vehicles/ZDERemoteToy.h"
#include <algorithm>
#include "engine/animation/AnimationName.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/toys/vehicles/ZDEToyController.h"

static const ContentName<ZDERemoteToy> ToyStarts("OnTrigger", NameOf::MachineEvent),
    ToyStops("OnReset", NameOf::MachineEvent);

namespace {
constexpr int FlyingOrder = 32000;
constexpr float HoverHeight = 0.2f, HoverStep = 0.005f;
}

void ZDERemoteToy::Start() {
    myToy = Draggable();
    for (ZDClickableObject* button : {myController->up, myController->down, myController->left, myController->right}) {
        button->OnPointerDown.Add(this, &ZDERemoteToy::ButtonPressed);
        button->OnPointerHold.Add(this, &ZDERemoteToy::ButtonHeld);
        button->OnPointerUp.Add(this, &ZDERemoteToy::ButtonReleased);
    }
    myController->SetActive(false);
    if (flying) {
        Kit::PlaySoundAt(*this, popUpSoundForController);
        ShowPad();
    } else {
        TurnOff(!myToy->isMoving);
    }
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDERemoteToy::BeforeSave);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDERemoteToy::RoomChanged);
    ZDGameManager::Instance()->isUnderWay.Add(this, &ZDERemoteToy::IsOn);
}

// While it is shown, the pad hangs on the camera and would outlast the toy.
void ZDERemoteToy::OnDisabled() {
    if (myController) myController->SetActive(false);
}

void ZDERemoteToy::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    if (myController) Destroy(&myController->Owner());
}

// ---- on and off

void ZDERemoteToy::OnPointerDown(Object*, Vec2) { TurnOff(false); }

void ZDERemoteToy::OnPointerUp(Object*, Vec2) {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if ((room && room->IsTitle()) || ZDSharing::Instance().beforeSave) return;
    if (Kit::SocketOf(*this)) TurnOff(false);
    else if (!myController->Active()) ShowPad();
}

void ZDERemoteToy::OnTapped(Object*, Vec2) {
    if (Kit::SocketOf(*this)) return TurnOff(true);
    if (myController->Active()) return;
    Kit::PlaySoundAt(*this, popUpSoundForController);
    ShowPad();
}

void ZDERemoteToy::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    TurnOff(false);
    if (socket->Owner().Above<ZDECharacterController>()) Face(flipX ? Side::Right : Side::Left);
}

bool ZDERemoteToy::IsOn() { return myController->Active(); }

void ZDERemoteToy::ShowPad() {
    Ref<ZDCameraManager> cameraManager = ZDCameraManager::Instance();
    myController->ShowOn(cameraManager->CameraTransform());
    cameraManager->onPointerDown.AddOnce(this, &ZDERemoteToy::TouchedAnywhere);
    Kit::SendToMachine(&Owner(), ToyStarts);
}

void ZDERemoteToy::TurnOff(bool forceDrop) {
    myToy = Draggable();  // a socket may take it before its first frame
    Kit::SendToMachine(&Owner(), ToyStops);
    StopRoutines();
    myController->HideIn(Place());
    flying = false;
    ZDCameraManager::Instance()->onPointerDown.Remove(this, &ZDERemoteToy::TouchedAnywhere);
    if (Kit::SocketOf(*this) || myToy->isMoving || Stands()) return;

    myToy->Physics()->SetKinematic(false);
    myToy->UpdateSorting(ZDUtilities::GetOrderByY(Bounds().Min().y), SpriteLayer::S_INTERACTIVE);
    if (forceDrop && Owner().IsActiveInHierarchy()) Drop();
}

// A toy that never took off has no need to fall: from the depth of the floor it would slide to its front edge, and
// there it would come before what stands in front of it.
bool ZDERemoteToy::Stands() {
    Transform* parent = Place().Parent();
    if (!parent) return false;
    if (parent->Owner().Get<ZDSocket>()) return true;  // which after a load receives it only later
    if (!myToy->Physics()->Kinematic()) return bool(ZDPlacementCollider::Under(*this));
    return myToy->Physics()->PlacementHit(0).isInside;
}

// With nothing below, it goes to the room's saved part: anywhere else the next save would lose it.
void ZDERemoteToy::Drop() {
    myToy->BeginDrop();
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (!Place().Parent() && room && room->room && room->room->SaveHierarchy)
        Place().SetParent(&room->room->SaveHierarchy->Place());
}

// A save does not wait for a fall.
void ZDERemoteToy::BeforeSave() {
    if (flying)
        if (const GroundHit ground = myToy->Physics()->PlacementHit(0); ground.surface)
            myToy->Physics()->SetFoot(ground.height + 0.01f);
    TurnOff(true);
}

void ZDERemoteToy::TouchedAnywhere(Vec2 position) {
    if (!myToy->Physics()->DraggableCollider()->Contains(position) && !myController->Covers(position)) TurnOff(true);
}

void ZDERemoteToy::RoomChanged(RoomInformations* room) {
    if (!room) return;
    if (room->IsTitle() || Kit::NameContains(room->RoomName, "minigame")) {
        if (!flying) return TurnOff(false);  // a finger has just let go of it
        myController->SetActive(false);
    } else if (!IsIn(*room)) {
        if (IsOn()) TurnOff(true);  // the back key leaves it without a touch
    } else if (flying) {
        myController->SetActive(true);
    }
}

bool ZDERemoteToy::IsIn(const RoomInformations& room) {
    return WorldPositionX() >= room.leftLimit && WorldPositionX() <= room.rightLimit;
}

// ---- flying

void ZDERemoteToy::ButtonPressed(Object* button, Vec2) {
    StopRoutines();
    myToy->StayPut();
    ZDEToyController::ShowPressed(As<ZDClickableObject>(button), true);
    ZDUtilities::FreeTransform(*this);
    if (button == myController->left.Get()) Face(Side::Left);
    if (button == myController->right.Get()) Face(Side::Right);

    bool isSeen = myToy->IsVisibleByCamera();
    myToy->UpdateSorting(FlyingOrder, isSeen ? SpriteLayer::S_INTERACTIVE : SpriteLayer::S_DRAGGABLE);
    if (!isSeen || flying) return;
    SetWorldPositionZ(0);
    flying = true;
}

void ZDERemoteToy::ButtonHeld(Object* button, Vec2) {
    if (button == myController->up.Get() && CanRise()) SetWorldPositionY(WorldPositionY() + speed);
    if (button == myController->down.Get() && CanSink()) SetWorldPositionY(WorldPositionY() - speed);
    if (button == myController->left.Get()) FlySideways(Side::Left);
    if (button == myController->right.Get()) FlySideways(Side::Right);
}

// The fingers are also lifted for a save, perhaps after the toy was turned off for it.
void ZDERemoteToy::ButtonReleased(Object* button, Vec2) {
    ZDEToyController::ShowPressed(As<ZDClickableObject>(button), false);
    StopRoutines();
    if (!Place().Parent() && !myToy->isMoving) StartRoutine(YHover());
}

// Read from the picture, which is what a save keeps.
ZDERemoteToy::Side ZDERemoteToy::mySide() const {
    Ref<SpriteRenderer> first = Owner().Below<SpriteRenderer>();
    return first && first->flipX ? Side::Right : Side::Left;
}

void ZDERemoteToy::Face(Side side) {
    if (side == mySide()) return;
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Include, [this](SpriteRenderer& each) {
        if (!ZDUtilities::IsChildOf(each, *myController)) each.flipX = !each.flipX;
    });
}

void ZDERemoteToy::FlySideways(Side side) {
    ZDCameraManager& cameraManager = *ZDCameraManager::Instance();
    const RoomInformations* room = cameraManager.CurrentRoom();
    // From another room it would be flown out of its own, and fall between the two.
    if (!room || !IsIn(*room)) return;
    bool right = side == Side::Right;
    float way = right ? 1 : -1, limit = right ? room->rightLimit : room->leftLimit;
    float nose = right ? Bounds().Max().x : Bounds().Min().x;
    float step = std::clamp((limit - nose) * way, 0.f, speed);
    SetWorldPositionX(WorldPositionX() + step * way);

    Vec3 camera = cameraManager.CameraTransform().WorldPosition();
    float viewEdge = camera.x + cameraManager.HalfCameraWidth() * way;
    float excess = std::min((nose - viewEdge) * way + step + cameraLimitIncrement, (limit - viewEdge) * way);
    if (excess <= 0) return;
    camera.x += excess * way;
    cameraManager.CameraTransform().SetWorldPosition(camera);
    cameraManager.SetCameraXPosition(camera.x);
}

bool ZDERemoteToy::CanRise() {
    return ZDCameraBounds::Instance()->Rect().Top().y > Bounds().Max().y + roomLimitIncrement;
}
bool ZDERemoteToy::CanSink() {
    return ZDCameraBounds::Instance()->Rect().yMin() < Bounds().Min().y - roomLimitIncrement;
}

Routine ZDERemoteToy::YHover() {
    float middle = WorldPositionY();
    for (bool rises = true;; co_await NextFrame()) {
        if (myToy->IsUnderFinger()) continue;
        if (rises) rises = WorldPositionY() < middle + HoverHeight && CanRise();
        if (rises) SetWorldPositionY(WorldPositionY() + HoverStep);
        else if (WorldPositionY() > middle - HoverHeight && CanSink()) SetWorldPositionY(WorldPositionY() - HoverStep);
        else rises = true;
    }
}

Box ZDERemoteToy::Bounds() { return myToy->Physics()->DraggableCollider()->Bounds(); }

void ZDERemoteToy::Describe(TypeBuilder<ZDERemoteToy>& type) {
    using Self = ZDERemoteToy;
    type.Name("Game", "Zandrel.Extensions.ZDERemoteToy");
    type.Base<ZDInteractive>();
    type.Field("myController", &Self::myController);
    type.Field("roomLimitIncrement", &Self::roomLimitIncrement);
    type.Field("cameraLimitIncrement", &Self::cameraLimitIncrement);
    type.Field("popUpSoundForController", &Self::popUpSoundForController);
    type.Field("flying", &Self::flying);
    type.Field("flipX", &Self::flipX);
    type.Field("speed", &Self::speed);
}
template struct Registered<ZDERemoteToy>;
