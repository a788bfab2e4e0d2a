#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/fairy/flight/FairyRoad.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDRoomNavigator;

/// One of a pair of lifts in two rooms. Its button sends what stands in the cabin, and the camera, to the other one.
/// When the cabin was empty, a fairy flies out over there instead.
class ZDCFairyLift : public ZDBehaviour, public IFixture {
public:
    RComponent rSocket;           // the cabin
    Ref<ZDClickableObject> lift;  // the doors
    Ref<ZDClickableObject> leaveButton;
    Ref<ZDRoomNavigator> navigate;
    Ref<ZDCFairyLift> otherLift;
    Vec2 minMaxScaleX;  // of the doors: open, closed
    Ref<Transform> fairy;
    Vec2 minMaxX, minMaxY;  // where she flies, in the world
    Ref<ParticleSystem> bubbles;
    Ref<AudioClip> sound1, sound2;  // of the doors, in turn
    Ref<AudioClip> sound3;          // of the fairy
    bool liftIsOpen = false;

    void OpenCloseLift(float value, bool playFairy);
    void Transfer();
    bool AddToSocket(ZDDraggableObject* dho);  // a thing that is refused stays in its old socket
    void SetBoxColliderStates(bool value);     // of doors and button

    int KeptState() const override { return static_cast<int>(isLeaving ? State::Leaving : State(liftIsOpen)); }
    void TakeUpState(int state) override;

protected:
    void Start() override;

private:
    enum class State { Shut, Open, Leaving };  // as saves know it
    enum class Then { Rest, Ride, Fairy };     // what follows when the doors have moved

    RoutineHandle openingAnimation;  // of a tap or a departure; an arrival is not noted
    RoutineHandle flight;
    bool openSound = false;  // `sound2` is next
    bool isLeaving = false;  // until the passengers are over there
    Kit::Voice ac1, ac2, ac3;
    Kit::TapLock doorLock, buttonLock;

    void Lift_OnPointerDown(Object* sender, Vec2 position);
    void LeaveButton_OnPointerDown(Object* sender, Vec2 position);
    void OnCompleteTween();
    void Leave();
    Routine OpenCloseLiftAnim(float xValue, Then then);
    void Release();
    bool IsWatched() const;
    int MovePassengers();
    FairyRoad::Points GenerateRoad() const;
    Routine FlyAnimation();

    static void Describe(TypeBuilder<ZDCFairyLift>& type);
    friend TypeAccess;
};
