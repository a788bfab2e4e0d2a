#include "game/fairy/lift/ZDCFairyLift.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/ZDRoom.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/kit/Blend.h"
#include "game/kit/Holders.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"

constexpr float LiftDoorSeconds = 0.5625f, LiftRideSeconds = 1;
constexpr int LiftFairyFlyingOrder = 32000, LiftFairyRestingOrder = 8;

void ZDCFairyLift::Start() {
    lift->OnPointerDown.Add(this, &ZDCFairyLift::Lift_OnPointerDown);
    leaveButton->OnPointerDown.Add(this, &ZDCFairyLift::LeaveButton_OnPointerDown);
}

void ZDCFairyLift::Lift_OnPointerDown(Object*, Vec2) {
    if (openingAnimation) return;
    liftIsOpen = !liftIsOpen;
    openingAnimation = StartRoutine(OpenCloseLiftAnim(liftIsOpen ? minMaxScaleX.x : minMaxScaleX.y, Then::Rest));
}

void ZDCFairyLift::LeaveButton_OnPointerDown(Object*, Vec2) {
    Tweens::Start(&leaveButton->Owner(), {.kind = TweenKind::PunchScale,
                                          .to = Vec2{1.1f, 1.1f},
                                          .time = 0.2f,
                                          .then = {this, &ZDCFairyLift::OnCompleteTween}});
}

void ZDCFairyLift::OnCompleteTween() {
    if (!otherLift) return;
    if (!liftIsOpen) {
        isLeaving = true;
        CancelCalls(&ZDCFairyLift::Transfer);
        CallLater(&ZDCFairyLift::Transfer, LiftRideSeconds);
    } else if (!openingAnimation) Leave();
}

void ZDCFairyLift::Leave() {
    isLeaving = true;
    liftIsOpen = false;
    openingAnimation = StartRoutine(OpenCloseLiftAnim(minMaxScaleX.y, Then::Ride));
}

void ZDCFairyLift::TakeUpState(int state) {
    if (State(state) == State::Leaving && otherLift) Leave();  // the game ended on the way
    else Lift_OnPointerDown(nullptr, {});
}

void ZDCFairyLift::OpenCloseLift(float value, bool playFairy) {
    StartRoutine(OpenCloseLiftAnim(value, playFairy ? Then::Fairy : Then::Rest));
}

Routine ZDCFairyLift::OpenCloseLiftAnim(float xValue, Then then) {
    if (std::exchange(openSound, !openSound)) ac2.Play(*this, sound2);
    else ac1.Play(*this, sound1);
    SetBoxColliderStates(false);
    if (otherLift) otherLift->SetBoxColliderStates(false);
    const bool playFairy = then == Then::Fairy && fairy && !flight;
    if (playFairy) {
        ac3.Play(*this, sound3);
        Kit::Show(&fairy->Owner());
    }

    Vec2 begin = lift->Scale();
    for (float t : Kit::Blend(LiftDoorSeconds, Ease::InOutSine)) {
        lift->SetScale({Kit::Mix(begin.x, xValue, t), begin.y});
        co_await NextFrame();
    }
    if (then == Then::Ride) {
        SetBoxColliderStates(false);  // the other lift may have released both meanwhile
        otherLift->SetBoxColliderStates(false);
        co_await Seconds(LiftRideSeconds);
        Transfer();
    }
    if (playFairy && !flight) flight = StartRoutine(FlyAnimation());
    else Release();
}

void ZDCFairyLift::SetBoxColliderStates(bool value) {
    doorLock = value ? Kit::TapLock() : Kit::TapLock(lift->Owner());
    buttonLock = value ? Kit::TapLock() : Kit::TapLock(leaveButton->Owner());
}

void ZDCFairyLift::Release() {
    SetBoxColliderStates(true);
    if (otherLift) otherLift->SetBoxColliderStates(true);
    openingAnimation = {};
}

void ZDCFairyLift::Transfer() {
    if (!otherLift) return;
    isLeaving = false;
    CancelCalls(&ZDCFairyLift::Transfer);  // a press while the doors were closing has asked for this very ride
    int moved = MovePassengers();
    if (navigate && IsWatched()) navigate->ChangeRoomLikeATap();
    otherLift->OpenCloseLift(otherLift->minMaxScaleX.x, moved == 0);
    otherLift->liftIsOpen = true;
}

// A child that has left meanwhile is not fetched back.
bool ZDCFairyLift::IsWatched() const {
    Ref<ZDRoom> room = Owner().Above<ZDRoom>();
    const RoomInformations* shown = ZDCameraManager::Instance()->CurrentRoom();
    return !room || (shown && shown->RoomName == room->RoomTag.RoomName);
}

// Only what the cabin itself holds is moved: what lies in a hand or a basket comes along with that.
int ZDCFairyLift::MovePassengers() {
    Ref<ZDSocket> socket = rSocket.GetTarget<ZDSocket>(), other = otherLift->rSocket.GetTarget<ZDSocket>();
    if (!socket || !other) return 0;
    ZDECharacterController::FetchPassengers(*socket);
    int moved = 0;
    for (const Ref<ZDDraggableObject>& passenger : std::vector(socket->DraggablesList())) {
        if (!passenger) continue;
        Vec2 place = passenger->WorldPosition();
        passenger->SetWorldPosition(place - socket->WorldPosition() + other->WorldPosition());
        if (otherLift->AddToSocket(passenger)) ++moved;
        else if (passenger) passenger->SetWorldPosition(place);
    }
    return moved;
}

bool ZDCFairyLift::AddToSocket(ZDDraggableObject* dho) { return Kit::MoveToSocket(dho, rSocket.GetTarget<ZDSocket>()); }

// Upwards in four steps, from side to side.
FairyRoad::Points ZDCFairyLift::GenerateRoad() const {
    Vec3 start = fairy->WorldPosition();
    float bottom = minMaxY.x, step = minMaxY.y / 4;
    auto point = [&](float side, float from, float to) {
        return Vec2{Chance().Between(start.x, side), Chance().Between(from, to)};
    };
    return FairyRoad::Smooth({{start.x, start.y},
                              point(minMaxX.y, bottom, bottom + step),
                              point(minMaxX.x, bottom + step, bottom + 2 * step),
                              point(minMaxX.y, bottom + 2 * step, bottom + 3 * step),
                              point(minMaxX.y, bottom + 3 * step, minMaxY.y)});
}

Routine ZDCFairyLift::FlyAnimation() {
    FairyRoad::Points road = GenerateRoad();
    FairyRoad::SetLineRendererToPoints(*fairy, road);
    Ref<SortingGroup> group = fairy->Owner().Get<SortingGroup>();
    Ref<ZDEClickObjectAnimation> wings = fairy->Owner().Get<ZDEClickObjectAnimation>();
    if (group) group->sortingOrder = LiftFairyFlyingOrder;
    if (bubbles) bubbles->Play();
    if (wings) wings->PlayAnimation(true);

    for (FairyRoad::Flight way(fairy, road, 0.1f); way.Step();) {
        if (bubbles) bubbles->Place().SetWorldPosition(fairy->WorldPosition());
        co_await NextFrame();
    }

    if (wings) {
        wings->StopAnimation(true);
        wings->ResetAnimation(true);
    }
    Kit::Hide(&fairy->Owner());
    fairy->SetWorldPosition({(minMaxX.x + minMaxX.y) / 2, minMaxY.x, 0});
    if (group) group->sortingOrder = LiftFairyRestingOrder;
    if (bubbles) bubbles->Stop();
    flight = {};
    Release();
}

void ZDCFairyLift::Describe(TypeBuilder<ZDCFairyLift>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyLift");
    type.Base<ZDBehaviour>();
    type.Field("rSocket", &ZDCFairyLift::rSocket);
    type.Field("lift", &ZDCFairyLift::lift);
    type.Field("leaveButton", &ZDCFairyLift::leaveButton);
    type.Field("navigate", &ZDCFairyLift::navigate);
    type.Field("otherLift", &ZDCFairyLift::otherLift);
    type.Field("minMaxScaleX", &ZDCFairyLift::minMaxScaleX);
    type.Field("fairy", &ZDCFairyLift::fairy);
    type.Field("minMaxX", &ZDCFairyLift::minMaxX);
    type.Field("minMaxY", &ZDCFairyLift::minMaxY);
    type.Field("bubbles", &ZDCFairyLift::bubbles);
    type.Field("sound1", &ZDCFairyLift::sound1);
    type.Field("sound2", &ZDCFairyLift::sound2);
    type.Field("sound3", &ZDCFairyLift::sound3);
    type.Field("liftIsOpen", &ZDCFairyLift::liftIsOpen);
    type.Method("OnCompleteTween", &ZDCFairyLift::OnCompleteTween);
    type.Method("Transfer", &ZDCFairyLift::Transfer);
}
template struct Registered<ZDCFairyLift>;
