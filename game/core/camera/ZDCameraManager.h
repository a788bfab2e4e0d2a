#pragma once
#include <map>
#include <string_view>
#include <vector>
#include "engine/core/Event.h"
#include "engine/core/math/Vec2.h"
#include "engine/device/Fingers.h"
#include "engine/physics/LayerMask.h"
#include "game/core/objects/IInput.h"
#include "game/core/world/ManagerSingleton.h"
#include "game/core/world/RoomInformations.h"

class ZDBehaviour;
class ZDCameraBounds;
class ZDClickableObject;
class ZDDraggableObject;

/// Decides what each finger does and which room is shown. A finger takes the object in front under it
/// and keeps it until it lifts; one that finds nothing, or whose object lets go, slides the room or, at
/// y 0 and below, the bottom menu. Every call to an object can change who holds what.
class ZDCameraManager : public ManagerSingleton<ZDCameraManager> {
public:
    using ClickDelegate = Event<Vec2>;
    using SlideDelegate = Event<Vec2>;
    using MoveDelegate = Event<float>;
    using RoomDelegate = Event<RoomInformations*>;

    struct InputData {
        Ref<IInput> Input;
        Vec2 LastPosition{};
        bool Rests = false;       // on a thing that another finger has
        bool SlidesRoom = false;  // it has let go of its finger
        bool BeginsSlide = false;
    };

    LayerMask interactiveLayer;  // what can be picked
    ClickDelegate onPointerDown;
    ClickDelegate onPointerStay;  // a screen position; the other three are in the world
    ClickDelegate onPointerUp;
    ClickDelegate onPointerDownUnderMenu;  // on nothing, above y 0
    SlideDelegate onUnderMoved;            // the finger's way in pixels, negated

    RoomDelegate onRoomAfterChanged;  // the camera stands in the new room
    RoomDelegate onRoomChanged;       // before it is moved, and again after each load
    MoveDelegate onCameraMoved;
    float scrollSpeed = 0;  // when something is held at the screen's edge; counts squared

    int Order() const override { return 10; }
    void HandleStart() override;
    void HandleUpdate() override;

    // ---- a mouse alone, in place of `HandleUpdate`: `PointerInput`, then `HandleScrollAndSlide(false)`
    void PointerInput();
    void HandleScrollAndSlide(bool device);  // only fingers take the room along at the screen's edge

    // ---- fingers
    static Ref<IInput> GetObjectAtPosition(Vec2 position, LayerMask layerMask);
    Ref<ZDClickableObject> GetSwitchBeside(Vec2 position);  // so small that a finger just misses it
    const std::map<int, InputData>& InputsWithObjects() const { return inputsWithObjects; }
    std::vector<int>& InputsWithoutObjects() { return inputsWithoutObjects; }
    int GetNumberOfInputs() const;                       // without those that only rest on what another one has
    std::vector<Ref<IInput>> GetCurrentObjects() const;  // of the same fingers
    int FingerOn(const IInput* input) const;             // that has it, or `None`. A button: the one that it hears
    bool IsPointerOverInteractiveObj() const;
    bool TryGetWorldPosition(int pointerId, Vec2& result) const;

    // What the finger held is released, and the new thing is lifted at once, out of any other finger.
    void SetDraggable(int pointerId, ZDDraggableObject* toSet);
    void SetDraggable(IInput* current, ZDDraggableObject* toSet, Vec2 position);  // to the finger on `current`
    void DropAllObjects();
    void DropDraggable(ZDDraggableObject* obj);  // nothing while a socket holds it
    // No finger holds it any more, and it is not told. `position`: where one did; false when none did.
    bool Forget(const IInput* input, Vec2& position);

    // ---- camera and rooms; a place is a fraction of the room's width, below 0 the one it remembers
    RoomInformations* CurrentRoom() const { return currentRoom; }
    Ref<ZDCameraBounds> CameraBounds();
    float HalfCameraWidth();
    Transform& CameraTransform();
    Camera& GameCamera();

    void GoToRoom(const RoomInformations& roomInfo, float startLocation,
                  float delay);                                              // -0.1 to the room shown: nothing
    bool GoToRoom(std::string_view room, float startLocation, float delay);  // false: no such room
    void SetToDefaultPosition(RoomInformations& roomInfo, float position);
    void UpdateCrop();  // narrows the view to the room
    void SendRoomChangedEvent();
    void Slide(Vec2 positionDelta, float speedMul);  // in pixels; the first one of a frame counts
    bool Scroll(Vec2 pos);
    void SetCameraXPosition(float x);
    void HitCamera();  // shakes it

private:
    std::map<int, InputData> inputsWithObjects;  // by finger. Of those on one thing to carry only one doesn't rest
    std::vector<int> inputsWithoutObjects;       // in order of their press
    int heardFinger = Fingers::None;             // whose way the things are hearing of

    float lastCameraPositionX = 0;
    float cameraXPosition = 0;                // where sliding moves the camera
    RoomInformations* currentRoom = nullptr;  // lives in the rooms manager's table
    float LerpDelta = 0;                      // glide left from the last slide, in pixels a frame
    float slideBehind = 0;                    // pixels that a finger went before it slid the room, which catches up
    RoomInformations delayedRoom;
    float delayedRoomLocation = 0;
    int64_t slideFrame = 0, scrollFrame = 0;

    void PointerMultiInput();
    void RouteFinger(const Finger& finger, int index);
    Vec2 PlaceOf(const Finger& finger);  // in the world
    void HandlePointerDown(Vec2 position, int fingerId);
    void HandlePointerHold(Vec2 position, Vec2 movement, int fingerId, bool moved, int index);
    void HandlePointerUp(Vec2 position, int fingerId);
    void Release(int fingerId, Vec2 position);
    bool TakeOver(int fingerId, Vec2 position);
    bool LeaveToAnother(Vec2 position, int fingerId);
    void TapBeside(Vec2 position, int fingerId);

    void PrepareCameras();
    const Finger* SlidingFinger() const;  // null: none
    float InsideRoom(const RoomInformations& room,
                     float x);  // the nearest place of the camera that shows only the room
    void PlaceCamera(float x);
    void ReportCameraMove();
    void GoToRoomDeylayed(Object* sender);
    void Enter(RoomInformations& room, float startLocation);
    void LeaveWhatStays(const RoomInformations& room);

    static void Describe(TypeBuilder<ZDCameraManager>& type);
    friend TypeAccess;
};
