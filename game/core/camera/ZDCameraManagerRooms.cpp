#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/LentList.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

namespace {
constexpr float WidestView = 16.f / 9;
constexpr float KeepPlace = -0.1f;

float ScreenAspect() {
    Vec2 size = Device::Current().screen;
    return size.x / size.y;
}

/// The pixels at each side where a held object scrolls the room. On a small screen 100 of them are a sixth of the view.
float EdgeBand() { return std::min(100.f, Device::Current().screen.x / 12); }

float RoomWidth(const RoomInformations& room) { return room.rightLimit - room.leftLimit; }

// Half the height of the view once a shake is over: what is fitted to a room must still fit then.
float SteadySize(const Camera& camera) {
    Ref<ZDCameraBounds> bounds = camera.Owner().Get<ZDCameraBounds>();
    return bounds ? bounds->SteadySize() : camera.OrthographicSize();
}

// Exactly `part` of the screen's width, in the middle.
Rect MiddleOfScreen(float part) { return {(1 - part) / 2, 0, part, 1}; }

// Everybody hears of the room, also behind a handler that fails.
void Tell(const ZDCameraManager::RoomDelegate& event, RoomInformations* room) {
    Log::Try([&] { event.SafeInvoke(room); });
}

/// At the edge the room comes along with what a finger carries or drives. Not with what it only presses: a tap, a
/// button, the wall, or a pad that hangs on the screen.
bool IsTakenToEdge(const Ref<IInput>& held, const Finger& finger) {
    auto* button = dynamic_cast<ZDClickableObject*>(held.Get());
    return finger.hasMoved &&
           !(button && (button->actAsBackground ||
                        ZDUtilities::IsChildOf(*button, ZDCameraManager::Instance()->CameraTransform())));
}

float Part(float perSecond) { return std::clamp(perSecond * Clock::FrameTime, 0.f, 1.f); }
}

void ZDCameraManager::PrepareCameras() {
    Camera& camera = GameCamera();
    if (ScreenAspect() > WidestView) camera.SetViewport(MiddleOfScreen(WidestView / ScreenAspect()));

    Camera& overlay = SceneObject::Create("OverlayCamera", &camera.Owner()).Add<Camera>();
    overlay.SetOrthographicSize(camera.OrthographicSize());
    overlay.clears = false;
    overlay.depth = camera.depth + 1;
    overlay.cullingMask = LayerMask::Of(PhysicsLayer::OnTop);
    overlay.farClip = camera.farClip;
    camera.cullingMask = camera.cullingMask & ~overlay.cullingMask;
}

float ZDCameraManager::HalfCameraWidth() { return SteadySize(GameCamera()) * GameCamera().Aspect(); }

float ZDCameraManager::InsideRoom(const RoomInformations& room, float x) {
    float half = HalfCameraWidth();
    return std::max(std::min(x, room.rightLimit - half), room.leftLimit + half);  // a narrow room keeps its left edge
}

void ZDCameraManager::PlaceCamera(float x) {
    Vec3 position = CameraTransform().WorldPosition();
    CameraTransform().SetWorldPosition({x, position.y, position.z});
}

void ZDCameraManager::ReportCameraMove() {
    float x = CameraTransform().WorldPosition().x;
    if (x != std::exchange(lastCameraPositionX, x)) onCameraMoved.Raise(x);
}

// The first one on no thing, or on one that has let go of it. But a thumb that rests there, while the child holds the
// tablet, keeps no other from sliding, however it trembles.
const Finger* ZDCameraManager::SlidingFinger() const {
    const Finger* leading = nullptr;
    for (const Finger& finger : Fingers::All()) {
        auto held = inputsWithObjects.find(finger.id);
        bool slides = held == inputsWithObjects.end() ? std::ranges::count(inputsWithoutObjects, finger.id) > 0
                                                      : held->second.SlidesRoom;
        if (slides && (!leading || std::abs(finger.delta.x) > 2 * std::abs(leading->delta.x))) leading = &finger;
    }
    return leading;
}

void ZDCameraManager::HandleScrollAndSlide(bool device) {
    LentList<int> holding;
    for (const auto& [finger, data] : inputsWithObjects)
        if (!data.Rests) holding->push_back(finger);
    for (int id : *holding)
        if (const Finger* finger = Fingers::Find(id)) {
            Vec2 position = finger->position;
            auto held = inputsWithObjects.find(id);
            if (device && held != inputsWithObjects.end() && IsTakenToEdge(held->second.Input, *finger))
                Scroll(position);
            onPointerStay.Raise(position);
        }

    LerpDelta -= LerpDelta * Part(8);
    if (std::abs(LerpDelta) < 0.05f) LerpDelta = 0;

    std::erase_if(inputsWithoutObjects, [](int id) { return !Fingers::Find(id); });
    const Finger* sliding = SlidingFinger();
    auto held = sliding ? inputsWithObjects.find(sliding->id) : inputsWithObjects.end();
    if (held != inputsWithObjects.end() && held->second.BeginsSlide)
        slideBehind += (sliding->start - sliding->position + sliding->delta).x;
    const float caughtUp = std::abs(slideBehind) < 1 ? slideBehind : slideBehind * Part(20);
    slideBehind -= caughtUp;
    if (!sliding) {
        Slide({LerpDelta + caughtUp, 0}, 1);
        return;
    }
    Finger finger = *sliding;
    float rate = finger.deltaTime > 0 ? Clock::FrameTime / finger.deltaTime : 1;
    Vec2 movement = -(finger.delta * rate);
    if (Vec2(GameCamera().ScreenToWorld(finger.position)).y > 0) {
        LerpDelta += (movement.x - LerpDelta) * Part(16);
        Slide(movement + Vec2{caughtUp, 0}, 1);
    } else {
        Slide({LerpDelta + caughtUp, 0}, 1);
        onUnderMoved.Raise(movement);
    }
    if (holding->empty()) onPointerStay.Raise(finger.position);
}

void ZDCameraManager::Slide(Vec2 positionDelta, float speedMul) {
    if (std::exchange(slideFrame, Clock::Frame()) == Clock::Frame() || !currentRoom) return;
    Camera& camera = GameCamera();
    cameraXPosition += camera.ScreenToWorld(positionDelta).x - camera.ScreenToWorld({}).x;
    if (currentRoom->DisableSliderInThisRoom) return;
    cameraXPosition = InsideRoom(*currentRoom, cameraXPosition);
    float x = CameraTransform().WorldPosition().x;
    PlaceCamera(x + (cameraXPosition - x) * Part(speedMul * 60));
    currentRoom->navigator = CameraTransform().WorldPosition().x;
    ReportCameraMove();
}

bool ZDCameraManager::Scroll(Vec2 pos) {
    if (!currentRoom || currentRoom->DisableSliderInThisRoom || scrollFrame == Clock::Frame()) return false;
    if (GameCamera().ScreenToWorld(pos).y < 0) return false;
    float band = EdgeBand(), fromRight = Device::Current().screen.x - band;
    float depth = pos.x < band ? (band - pos.x) / -band : pos.x > fromRight ? (pos.x - fromRight) / band : 0;
    if (depth == 0) return false;
    scrollFrame = Clock::Frame();

    float x = CameraTransform().WorldPosition().x;
    float target = InsideRoom(*currentRoom, x + scrollSpeed * scrollSpeed * depth * std::abs(depth));
    PlaceCamera(x + (target - x) * Part(30));
    cameraXPosition = currentRoom->navigator = CameraTransform().WorldPosition().x;
    ReportCameraMove();
    return true;
}

void ZDCameraManager::SetCameraXPosition(float x) { cameraXPosition = x; }

void ZDCameraManager::GoToRoom(const RoomInformations& roomInfo, float startLocation, float delay) {
    auto rooms = ZDGeneralGameManager::Instance();
    auto& timers = ZDGameManager::Instance()->eventsDispatcher;
    if (rooms->IsStartRoom(&roomInfo)) DropAllObjects();
    timers.RemoveTimedEvent(this, &ZDCameraManager::GoToRoomDeylayed);
    if (delay != 0) {
        delayedRoom = roomInfo;
        delayedRoomLocation = startLocation;
        timers.AddTimedEvent(this, &ZDCameraManager::GoToRoomDeylayed, delay);
        return;
    }
    RoomInformations* room = rooms->ReturnReferencedRoom(&roomInfo);
    if (startLocation == KeepPlace && room && room == currentRoom) return;
    if (!room) {
        Log::Error("Room is null");
        return;
    }
    Enter(*room, startLocation);
}

void ZDCameraManager::Enter(RoomInformations& room, float startLocation) {
    currentRoom = &room;
    Tell(onRoomChanged, &room);
    SetToDefaultPosition(room, startLocation);
    LeaveWhatStays(room);
    Tell(onRoomAfterChanged, &room);
}

// What a finger carries comes along. What it only presses or steers stays behind, unless that has driven here itself.
void ZDCameraManager::LeaveWhatStays(const RoomInformations& room) {
    for (const auto& [finger, held] : std::map(inputsWithObjects)) {
        auto* behaviour = dynamic_cast<ZDBehaviour*>(held.Input.Get());
        auto* thing = dynamic_cast<ZDDraggableObject*>(behaviour);
        if (!behaviour || held.SlidesRoom || (thing && !(thing->isMoving && thing->lockPosition))) continue;
        const float x = behaviour->WorldPositionX();
        if (x < room.leftLimit || x > room.rightLimit) Release(finger, held.LastPosition);
    }
}

bool ZDCameraManager::GoToRoom(std::string_view room, float startLocation, float delay) {
    RoomInformations* found = ZDGeneralGameManager::Instance()->ReturnReferencedRoom(room);
    if (found) GoToRoom(*found, startLocation, delay);
    return found;
}

void ZDCameraManager::GoToRoomDeylayed(Object*) {
    ZDGameManager::Instance()->eventsDispatcher.RemoveTimedEvent(this, &ZDCameraManager::GoToRoomDeylayed);
    RoomInformations* room = ZDGeneralGameManager::Instance()->ReturnReferencedRoom(&delayedRoom);
    if (!room) Log::Error("Room is null");
    if (room && room != currentRoom) Enter(*room, delayedRoomLocation);
}

void ZDCameraManager::SetToDefaultPosition(RoomInformations& roomInfo, float position) {
    float roomAspect = RoomWidth(roomInfo) / (2 * SteadySize(GameCamera())), screenAspect = ScreenAspect();
    if (screenAspect < roomAspect) GameCamera().SetViewport({0, 0, 1, 1});
    else if (screenAspect > roomAspect) GameCamera().SetViewport(MiddleOfScreen(roomAspect / screenAspect));

    if (position >= 0) roomInfo.navigator = roomInfo.leftLimit + std::clamp(position, 0.f, 1.f) * RoomWidth(roomInfo);
    roomInfo.navigator = InsideRoom(roomInfo, roomInfo.navigator);
    PlaceCamera(roomInfo.navigator);
    cameraXPosition = CameraTransform().WorldPosition().x;
    ReportCameraMove();
}

void ZDCameraManager::UpdateCrop() {
    if (!currentRoom) return;
    float roomAspect = RoomWidth(*currentRoom) / (2 * SteadySize(GameCamera())), screenAspect = ScreenAspect();
    bool alike = std::abs(roomAspect - screenAspect) <= 1e-6f * std::max(roomAspect, screenAspect);
    GameCamera().SetViewport(alike || screenAspect < roomAspect ? Rect{0, 0, 1, 1}
                                                                : MiddleOfScreen(roomAspect / screenAspect));
}

void ZDCameraManager::SendRoomChangedEvent() { Tell(onRoomChanged, currentRoom); }
