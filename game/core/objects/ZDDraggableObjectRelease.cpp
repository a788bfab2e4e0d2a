#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/animation/StateMachine.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/objects/ZDTurn.h"
#include "game/core/resting/Falling.h"
#include "game/core/resting/Ground.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/TakenFrom.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDTaggedSensitiveTarget.h"
#include "game/core/spawners/ComingHome.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/utilities/ZDUtilities.h"

bool ZDDraggableObject::IsLoose() const {
    return IsAlive() && !isMoving && !HaveASocketParent() && Owner().IsActiveInHierarchy();
}

void ZDDraggableObject::PointerUp(Vec2 pos, int finger) {
    if (IsParked() && BottomMenu::IsDoll(Owner())) {
        resetScaleAndRotateRoutine = StartRoutine(YResetScaleAndRotation());
        return;
    }
    if (!isMoving && IsParkedInMenu(pos)) return;
    if (!isMoving && Fingers::HasMoved(finger)) Lift(pos);  // it has come all its way in this frame
    // Another finger that lifts in this frame may have filled the hand for which it was meant.
    const bool isLate = goal.place && goal.place->Count() > 0;
    if (IsHeld() && (isLate || offsetAnimationProgress < 1 || pos != pointerHoldPosition)) {
        offsetAnimationProgress = 1;  // no time is left to catch up
        Log::Try([&] { PointerHold(pos, finger, 0); });
    }
    if (!IsAlive()) return;
    if (isMoving) {
        if (ActOnce(pos, finger)) StayAtWork(pos);
        else if (IsHeld()) Release(pos);  // it may be eaten up
        return;
    }
    HangInAir(false);
    const Finger* touch = Fingers::Find(finger);
    if (!touch || touch->HasTapped()) Tap(pos);
}

// Let go over what it acts on, it acts there once, however short it was held there. But what is only lifted and put
// back has done nothing.
bool ZDDraggableObject::ActOnce(Vec2 pos, int finger) {
    constexpr float AnyDelay = 100;  // seconds
    const Finger* touch = Fingers::Find(finger);
    const bool isTakenAway = touch && touch->phase != FingerPhase::Ended;  // by a panel, or a flight
    if (isTakenAway || ZDSharing::Instance().beforeSave || TakenFrom::IsBack(*this, pos)) return false;
    PointerDrag(pos, finger, {});  // some work only where they are moved: a broom, a brush
    if (!IsHeld()) return false;
    const bool isKept = IsKeptBySocket();
    HoveringData* over = currentSensitive && !isKept ? currentSensitive->GetHoverData(this) : nullptr;
    const bool isNew = over ? !over->wasUsed : (isKept ? lastWorkBeside : lastWork) >= Clock::Frame() - 1;
    if (!isNew) return false;
    if (over) over->hoverTime = AnyDelay;
    if (GoOnWorking(pos, finger)) return true;
    if (IsHeld()) FindGoal(pos);  // what was used on somebody goes elsewhere
    return false;
}

bool ZDDraggableObject::GoOnWorking(Vec2 pos, int finger) {
    Log::Try([&] { PointerHold(pos, finger, FirstHeldOrder); });
    const HoveringData* over = IsHeld() && currentSensitive ? currentSensitive->GetHoverData(this) : nullptr;
    const bool isWorking = IsHeld() && (IsKeptBySocket() ? lastWorkBeside : lastWork) >= Clock::Frame();
    return isWorking && isAtWork && !(over && over->wasUsed);
}

// As if the finger still rested there. The next one that presses it has it at once.
void ZDDraggableObject::StayAtWork(Vec2 pos) {
    ZDCameraManager::Instance()->onPointerDown.AddOnce(this, &ZDDraggableObject::EndWorkAt);
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDDraggableObject::EndWorkBeforeSave);
    workRoutine = StartRoutine(YWork(pos));
}

Routine ZDDraggableObject::YWork(Vec2 pos) {
    const Rectangle place{pos.x, pos.y, 0, 0};
    do co_await NextFrame();
    while (ZDCameraBounds::Instance()->Rect().Overlaps(place) && GoOnWorking(pos, Fingers::None));
    if (!std::exchange(workRoutine, {}) || !IsHeld()) co_return;  // somebody else has taken it
    FindGoal(pos);
    Release(pos);
}

void ZDDraggableObject::EndWorkAt(Vec2 press) {
    if (!workRoutine || !SpriteBounds().Contains(press)) return;
    auto isSeenThere = [&](const auto& picture) { return picture->IsOpaqueAt(press); };
    if (std::ranges::none_of(Sprites()->Renderers(), isSeenThere)) return Release(pointerHoldPosition);
    ZDCameraManager& cameras = *ZDCameraManager::Instance();
    auto presses = [&](const Finger& finger) {
        constexpr float Rounding = 0.01f;
        Vec2 place;
        return finger.phase == FingerPhase::Began && !Fingers::IsOverInterface(finger.id) &&
               cameras.TryGetWorldPosition(finger.id, place) && (place - press).Length() < Rounding;
    };
    auto next = std::ranges::find_if(Fingers::All(), presses);
    if (next != Fingers::All().end()) cameras.SetDraggable(next->id, this);
}

void ZDDraggableObject::EndWorkBeforeSave() {
    if (!workRoutine) return;
    Release(pointerHoldPosition);
    if (IsAlive() && !ZDUtilities::HasParent(this)) BeginDrop();
}

void ZDDraggableObject::Tap(Vec2 pos) {
    Bounce();
    OnTapped.Raise(this, pos);
    if (fsm) fsm->SendEvent("OnPointerTap");
}

void ZDDraggableObject::Bounce() {
    Ref<ZDSprites> sprites = Sprites();
    if (!sprites || !sprites->IsAtRest()) return;
    const Vec2 size = sprites->Scale();
    if (size != Vec2{1, 1} && !HaveASocketParent()) return;  // it is just growing or shrinking
    Tween bounce{.kind = TweenKind::ScaleTo, .to = size * 1.1f, .time = 0.2f, .ease = Ease::InOutSine};
    Tweens::Start(&sprites->Owner(), bounce);
    bounce.to = size;
    bounce.delay = 0.2f;
    Tweens::Start(&sprites->Owner(), bounce);
    sprites->RestsWithin(0.45f, sprites->LocalRotation(), size);
}

void ZDDraggableObject::EndHold(Vec2 pos) {
    isMoving = false;
    StopRoutine(std::exchange(workRoutine, {}));
    lastWork = -1;
    Physics()->SetKinematic(false);
    Physics()->SetSimulated(true);
    positionWhenPointerIsUp = WorldPosition();
    pointerUpPosition = pos;
    if (Owner().IsActiveInHierarchy()) {
        StopRoutine(std::exchange(scaleAndRotateRoutine, {}));
        if (!resetScaleAndRotateRoutine) resetScaleAndRotateRoutine = StartRoutine(YResetScaleAndRotation());
        // Over a socket it has come to rest at once, and the socket may turn it now.
        if (Ref<ZDSprites> sprites = Sprites())
            sprites->RestsWithin(DoNotHaveASocketParent() ? 0.1f : 0, defaultRotation);
    }
}

void ZDDraggableObject::LetGo() {
    Vec2 pos = WorldPosition();
    auto fingers = ZDCameraManager::Instance();
    if (fingers && fingers->Forget(this, pos) && !isMoving) HangInAir(false);
    if (!isMoving) return;

    // All state first: a listener may give the object to a socket or to another finger.
    Ref<ISensitive> region = std::exchange(currentSensitive, nullptr);
    Ref<ZDHovering> hover = std::exchange(currentHoverObject, nullptr);
    Ref<ZDSocket> socket = std::exchange(_currentSocketParent, nullptr);
    SetCurrentSocketTag(nullptr);
    lastNavigator = nullptr;
    EndHold(pos);

    if (socket) OnOverSocketExit.Raise(this, socket);
    if (hover) OnOverHoverExit.Raise(this, hover);
    if (region) region->LeaveRegion(this, this, pos);
    if (IsAlive() && Owner().IsActiveInHierarchy()) SimulateOnPointerUp(this, this, pos);
}

void ZDDraggableObject::LeaveIfUnused() {
    if (!IsInUse()) DestroyMe();
}

/// From the bowl that it has filled, a ladle goes back to its own gap on that shelf.
static bool BelongsOn(ZDPlacementCollider& shelf, ZDDraggableObject& thing) {
    constexpr float SameHeight = 0.2f;
    if (shelf.Owner().Layer() != PhysicsLayer::L_SHELF || shelf.Collider()->IsTrigger()) return false;
    const Vec2 home = ComingHome::SpotOf(thing);
    const Box board = shelf.Collider()->Bounds();
    const float height = shelf.Top() + thing.WorldPositionY() - thing.Physics()->Foot();
    return home.x > board.Min().x && home.x < board.Max().x && std::abs(home.y - height) < SameHeight;
}

void ZDDraggableObject::Release(Vec2 pos) {
    const bool isSaving = ZDSharing::Instance().beforeSave;  // then it is only put somewhere stable
    EndHold(pos);
    if (goal.kind == Goal::Kind::Back && !goal.place && !lockPosition && TakenFrom::PutBack(*this)) {
        SetCurrentSocketParent(nullptr);
        LeaveCurrentRegion(pos);
        PlayDropSound();
        return TellRelease(pos);
    }
    GroundHit ground = Ground::Below(*this, true);
    if (ground.surface && isSaving) StandOn(*ground.surface);
    else if (ground.surface) ground.surface->UpdateOrdering();
    if (!Owner().IsActiveInHierarchy()) return;

    if (ReleaseIntoSocket(pos) || !IsAlive()) return;
    if (!HaveASocketParent()) {  // else a handler has put it into another one
        SetCurrentSocketParent(nullptr);
        SetCurrentSocketTag(nullptr);
    }
    auto* socket = dynamic_cast<ZDSocket*>(currentSensitive.Get());
    const bool isUsed = socket && RightPlace::IsUsedOn(*this, *socket);  // nobody keeps the can that waters a plant
    const bool wasRefused = socket && !isUsed;
    if (!TakenFrom::IsFingerBack(*this, pos)) {
        cameByItself = wasRefused;
        goesHome = isUsed && ground.surface && BelongsOn(*ground.surface, *this);
    }
    LeaveCurrentRegion(pos);
    const bool isTaken = IsLoose() && !isSaving &&
                         ((goal.place && !goal.place->Refuses(*this, pos) && goal.place->ReceiveFromFinger(*this)) ||
                          (goal.kind == Goal::Kind::Giver && ZDClickSpawner::TakesBack(*this, pos)));
    if (!isTaken && IsLoose()) {
        if (wasRefused) ground = Ground::Below(*this, true);  // it needed none in a socket
        Falling::Begin(*this, Ground::WhereFound(*this, ground, true));
    }
    if (IsAlive()) TellRelease(pos);
}

void ZDDraggableObject::TellRelease(Vec2 pos) {
    PlayPointerSound(pointerUp);
    SimulateOnPointerUp(this, this, pos);
    if (Ref<ZDHovering> hover = currentHoverObject) {
        OnOverHoverExit.Raise(this, hover);
        OnOverHoverUp.Raise(this, hover);
        currentHoverObject = nullptr;
    }
}

bool ZDDraggableObject::ReleaseIntoSocket(Vec2 pos) {
    if (!IsKeptBySocket()) return false;
    Ref<ZDSocket> socket = _currentSocketParent;
    OnOverSocketUp.Raise(this, socket);
    OnOverSocketExit.Raise(this, socket);
    if (!IsAlive() || !socket || !_hasSocketTag || HaveASocketParent()) return false;

    // It goes to the target that the finger was over: the socket alone would take the first one.
    const HoveringData* hover = socket->GetHoverData(this);
    Ref<ZDSensitiveTargetBase> target = hover ? hover->activeTarget : nullptr;
    if (auto* tagged = dynamic_cast<ZDTaggedSensitiveTarget*>(target.Get()))
        if (const ZDSocketTag* tag = ContainsSocketTag(tagged->tagName)) SetCurrentSocketTag(tag);
    ZDSocketTag tag = _currentSocketTagParent;
    if (ZDSharing::Instance().beforeSave || !socket->ReceiveFromFinger(*this, &tag, target)) return false;

    if (!IsAlive()) return true;
    PlayPointerSound(pointerUp);
    SimulateOnPointerUp(this, this, pos);
    LeaveCurrentRegion(pos);
    return true;
}

void ZDDraggableObject::LeaveCurrentRegion(Vec2 pos) {
    if (currentSensitive) currentSensitive->LeaveRegion(this, this, pos);
    if (currentSensitive) currentSensitive->DropOverRegion(this, this, pos);
    currentSensitive = nullptr;
}

void ZDDraggableObject::StandOn(ZDPlacementCollider& surface) {
    const float foot = Physics()->Foot();
    ZDUtilities::SetParentUpright(*this, &surface);
    Physics()->SetFoot(foot);  // a plait lies in the finger, and hangs down again
    surface.UpdateOrdering();
}

void ZDDraggableObject::RestartFalling() {
    StopRoutine(std::exchange(fallingRoutine, {}));
    fallingRoutine = StartRoutine(YFalling());
    ZDSharing::Instance().onBeforeSave.AddOnce(this, &ZDDraggableObject::MakeWay);
}

// ---- the way down

Routine ZDDraggableObject::YFalling() { return Falling::Fall(*this); }
void ZDDraggableObject::MakeWay() { RollingAside::Begin(*this); }

void ZDDraggableObject::ComeToRest() {
    if (!IsLoose()) return;
    cameByItself = !IsUnderFinger();
    MakeWay();
}
void ZDDraggableObject::TriggerBegan(Collider&, Collider&) { Falling::Touch(*this); }
void ZDDraggableObject::TriggerStays(Collider&, Collider&) { Falling::Touch(*this); }
void ZDDraggableObject::CollisionStays(const Collision& collision) { Falling::Land(*this, collision); }
void ZDDraggableObject::CollisionBegan(const Collision& collision) {
    if (_currentSocketParent) OnGroundDroped.Raise(this, collision);
    if (IsAlive()) Falling::Bounce(*this);
}

bool ZDDraggableObject::IgnoreHeightInterval(float start, float end, ZDDraggableObject* over) {
    return Falling::PassBetween(*this, start, end, *over);
}
void ZDDraggableObject::IgnoreTo(float endY, ZDDraggableObject* over) {
    if (over && endY < WorldPositionY()) Falling::PassTo(*this, endY, *over);
}
void ZDDraggableObject::RestoreIgnoredCollidersFromInterval() { Falling::PassNothing(*this); }

void ZDDraggableObject::StayPut() {
    StopFalling();
    Physics()->SetKinematic(true);
}

void ZDDraggableObject::StopFalling() {
    ZDSharing::Instance().onBeforeSave.Remove(this, &ZDDraggableObject::MakeWay);
    StopRoutine(std::exchange(fallingRoutine, {}));
    StopRoutine(std::exchange(rollingRoutine, {}));
}

Routine ZDDraggableObject::YResetScaleAndRotation() {
    Ref<ZDSprites> sprites = Sprites();
    if (!HaveASocketParent()) {
        Vec2 fromScale = sprites->Scale();
        float from = sprites->LocalRotation(), turn = ShortestTurn(from, defaultRotation);
        for (float done = 0; done < 1 && !SocketBelow();) {
            done = std::min(done + 10 * Clock::FrameTime, 1.f);
            sprites->SetScale(fromScale + (Vec2{1, 1} - fromScale) * done);
            sprites->SetLocalRotation(from + turn * done);
            co_await NextFrame();
        }
    }
    sprites->SetScale({1, 1});
    sprites->SetLocalRotation(defaultRotation);
    if (Physics() && recalcCollider) Physics()->UpdateDragCollider();
    OnEndResetRotation.Raise(this);
    resetScaleAndRotateRoutine = {};
}

void ZDDraggableObject::BeginDrop() {
    Ref<ZDPlacementCollider> surface = Ground::Below(*this, false).surface;
    SetSortingOrder(ZDUtilities::GetOrderByY(Physics()->getLowestPoint().y));
    if (surface) StandOn(*surface);
    Physics()->ResetDefaultValues();
    Physics()->SetKinematic(false);
    isOnCollision = false;
    cameByItself = true;
    if (Owner().IsActiveInHierarchy()) RestartFalling();
    else Log::Info("You are discarding an inactive object " + Text(), this);
}

void ZDDraggableObject::ResetToInitialPosition(bool toSocket) { ComingHome::PutBack(*this, toSocket); }

void ZDDraggableObject::ResetTransScaleAndRotationToDefault() {
    StopRoutine(scaleAndRotateRoutine);  // the handle stays until the next release
    Place().SetScale({1, 1, 1});
    if (Ref<ZDSprites> sprites = Sprites()) {
        sprites->SetScale({1, 1});
        sprites->SetLocalRotation(defaultRotation);
    }
    OnEndResetRotation.Raise(this);
}
