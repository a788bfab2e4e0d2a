#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include "engine/animation/StateMachine.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/TriggersHidden.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/objects/ZDTurn.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/resting/Sight.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDTaggedSensitiveTarget.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/spawners/ComingHome.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
constexpr float TenthOfSecond = 10 * Clock::FrameTime;
constexpr float ThrowSeconds = 0.05f;  // for so long the force of a throw acts: the hardest one rises to the ceiling

// The surface below; out of a thick one the object is lifted first.
Ref<ZDPlacementCollider> LiftOntoSurface(ZDDraggableObject& thing, bool mayGoUnderFloor) {
    ZDPhysics& physics = *thing.Physics();
    Ref<ZDPlacementCollider> surface = physics.PlacementHit(0);
    if (!surface) return surface;
    float bottom = physics.SupportCollider()->Bounds().Min().y + 0.1f, top = surface->Top();
    if (!surface->Collider()->IsTrigger() && bottom < top && !(bottom <= 0 && mayGoUnderFloor))
        thing.SetWorldPositionY(thing.WorldPositionY() + top - bottom);
    return surface;
}

// A table top is painted thicker than the line on which things stand. What a finger lets go on the front of it hangs a
// little below that line, and would fall to the floor; what it lets go a little above a low one would stand behind it,
// where the floor is deep. So whatever is near the line stands on the table. Dolls are let go in the air anywhere, and
// belong on the floor.
Ref<ZDPlacementCollider> PutOntoTable(ZDDraggableObject& thing) {
    constexpr float NearTable = 0.5f;
    if (BottomMenu::IsDoll(thing.Owner())) return nullptr;
    const float bottom = thing.Physics()->SupportCollider()->Bounds().Min().y;
    TriggersHidden guard;
    std::array<RayHit, 16> hits;  // a bench may stand behind the table
    int count = engine::Physics::RayAll({thing.WorldPositionX(), bottom - NearTable}, {0, 1}, 2 * NearTable,
                                        LayerMask::Of(PhysicsLayer::L_SHELF), hits);
    for (const RayHit& table : std::span(hits).first(static_cast<size_t>(count))) {
        const float way = table.collider->Bounds().Max().y - bottom;  // a mattress is thick
        if (way < -NearTable || way >= NearTable) continue;
        thing.SetWorldPositionY(thing.WorldPositionY() + way + 0.01f);
        return table.collider->Owner().Get<ZDPlacementCollider>();
    }
    return nullptr;
}

// What `ask` finds out while the thing stands on that, with its foot so high.
bool Imagine(ZDDraggableObject& thing, ZDPlacementCollider& surface, float foot, auto&& ask) {
    const float height = thing.WorldPositionY(), bottom = thing.Physics()->SupportCollider()->Bounds().Min().y;
    thing.SetWorldPositionY(height + foot - bottom);
    ZDUtilities::SetParent(thing, &surface);
    surface.UpdateOrdering();
    const bool answer = ask();
    thing.SetWorldPositionY(height);
    return answer;
}

// Whether nothing of it could be seen on a shelf or stage, wherever it rolls there, as behind a closed curtain; or it
// is let go before a shut door of the same furniture, as of a wardrobe with shoes below.
bool WouldBeHiddenOn(ZDPlacementCollider& surface, ZDDraggableObject& thing) {
    if (surface.Collider()->IsTrigger() || surface.Owner().Layer() != PhysicsLayer::L_SHELF) return false;
    auto isHidden = [&] { return Sight::IsHiddenForGood(thing, 1) && RollingAside::WayFor(thing) == 0; };
    return Imagine(thing, surface, surface.Top(), isHidden) ||
           Sight::IsHiddenForGood(thing, 1, surface.Place().Parent());
}

// In a cot there is no room beside the sleeper's face.
bool WouldHideSleeper(ZDPlacementCollider& surface, const ZDSocket& bed, ZDDraggableObject& thing) {
    return !surface.Collider()->IsTrigger() && ZDUtilities::IsChildOf(surface, *bed.Place().Parent()) &&
           Imagine(thing, surface, surface.Top(), [&] { return RollingAside::WayFor(thing) == 0; });
}

// While a save gathers the scene, objects are only put somewhere stable.
bool IsSaving() { return ZDSharing::Instance().beforeSave; }

// Quieter than a fall, and by the material: no prop has to name a sound of its own.
void PlaySetDownSound(ZDDraggableObject& thing) {
    constexpr float Softness = 0.6f;
    auto sounds = ZDSoundManager::Instance();
    const auto* drop = sounds ? sounds->GetDropData(thing.dropSound) : nullptr;
    if (!drop) return;
    if (Ref<ZDAudioController> voice = sounds->Play(drop->clip, drop->volume * Softness, thing.Place()))
        voice->SetPitch(thing.dropPitch);
}
}

bool ZDDraggableObject::IsCharacterOverMenu() const {
    auto menu = BottomMenu::Instance();
    return menu && menu->isVisible && pointerUpPosition.y < 0 && BottomMenu::IsDoll(Owner());
}

bool ZDDraggableObject::IsLoose() const {
    return IsAlive() && !isMoving && !HaveASocketParent() && Owner().IsActiveInHierarchy();
}

void ZDDraggableObject::PointerUp(Vec2 pos, int finger) {
    if (IsParked() && BottomMenu::IsDoll(Owner())) {
        resetScaleAndRotateRoutine = StartRoutine(YResetScaleAndRotation());
        return;
    }
    if (IsPressed() && Fingers::HasMoved(finger)) Lift(pos);  // it has come all its way in this frame
    if (IsHeld() && offsetAnimationProgress < 1) {
        offsetAnimationProgress = 1;  // no time is left to catch up
        Log::Try([&] { PointerHold(pos, finger, 0); });
    }
    if (IsHeld()) GoOverHand(pos);
    if (!IsAlive()) return;
    if (isMoving) return Release(pos);
    const Finger* touch = Fingers::Find(finger);
    if (std::exchange(isPressed, false) && (!touch || touch->HasTapped())) Tap(pos);
}

void ZDDraggableObject::GoOverHand(Vec2 pos) {
    Ref<ZDSocket> hand = RightPlace::PlaceUnder(pos, *this);
    Ref<ZDSocket> socketBefore = _currentSocketParent;
    if (!hand && socketBefore) {  // who stands in a lift comes before its floor
        hand = RightPlace::HandOfWhoIsAt(pos, *this);
        if (hand && !ZDUtilities::IsChildOf(*hand, *socketBefore)) hand = nullptr;
    }
    if (!hand || hand == socketBefore) return;
    TellRegions({hand, hand, nullptr, nullptr}, pos);
    if (IsHeld()) TellSockets(hand, socketBefore, pos);
    if (IsHeld()) currentInput = nullptr;
}

void ZDDraggableObject::Tap(Vec2 pos) {
    Bounce();
    OnTapped.Raise(this, pos);
    if (fsm) fsm->SendEvent("OnPointerTap");
}

void ZDDraggableObject::Bounce() {
    Ref<ZDSprites> sprites = Sprites();
    if (!sprites || sprites->Scale() != Vec2{1, 1}) return;
    Tween bounce{.kind = TweenKind::ScaleTo, .to = Vec2{1.1f, 1.1f}, .time = 0.2f, .ease = Ease::InOutSine};
    Tweens::Start(&sprites->Owner(), bounce);
    bounce.to = Vec2{1, 1};
    bounce.delay = 0.2f;
    Tweens::Start(&sprites->Owner(), bounce);
    sprites->RestsWithin(0.45f, sprites->LocalRotation());
}

void ZDDraggableObject::EndHold(Vec2 pos) {
    isMoving = false;
    Physics()->SetKinematic(false);
    Physics()->SetSimulated(true);
    positionWhenPointerIsUp = WorldPosition();
    pointerUpPosition = pos;
    if (Owner().IsActiveInHierarchy()) {
        EndRoutine(scaleAndRotateRoutine);
        if (!resetScaleAndRotateRoutine) resetScaleAndRotateRoutine = StartRoutine(YResetScaleAndRotation());
        // Over a socket it has come to rest at once, and the socket may turn it now.
        if (Ref<ZDSprites> sprites = Sprites())
            sprites->RestsWithin(DoNotHaveASocketParent() ? 0.1f : 0, defaultRotation);
    }
    IgnoreTriggerWhenNotDroppedOnGround = false;
}

void ZDDraggableObject::LetGo() {
    Vec2 pos = WorldPosition();
    if (auto fingers = ZDCameraManager::Instance()) fingers->Forget(this, pos);
    isPressed = false;
    if (!isMoving) return;

    // All state first: a listener may give the object to a socket or to another finger.
    Ref<ISensitive> region = std::exchange(currentSensitive, nullptr);
    Ref<ZDHovering> hover = std::exchange(currentHoverObject, nullptr);
    Ref<ZDSocket> socket = std::exchange(_currentSocketParent, nullptr);
    SetCurrentSocketTag(nullptr);
    currentInput = nullptr;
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

void ZDDraggableObject::Release(Vec2 pos) {
    const Ref<ZDSocket> hand = IsSaving() ? nullptr : RightPlace::HandOfWhoIsAt(pos, *this);
    const Ref<ZDSocket> bed = IsSaving() ? nullptr : RightPlace::BedOfWhoIsAt(pos);
    EndHold(pos);
    Ref<ZDPlacementCollider> surface = FindGround();
    if (surface) {
        if (IsSaving()) ZDUtilities::SetParent(*this, surface);
        surface->UpdateOrdering();
    }
    if (!Owner().IsActiveInHierarchy()) return;

    if (ReleaseIntoSocket(pos) || !IsAlive()) return;
    if (!HaveASocketParent()) {  // else a handler has put it into another one
        SetCurrentSocketParent(nullptr);
        SetCurrentSocketTag(nullptr);
    }
    LeaveCurrentRegion(pos);
    if (IsLoose() && !hand) {  // else a handler has taken it
        // A child who let go of it in front of a closed curtain would look in vain for it behind that.
        while (surface && (WouldBeHiddenOn(*surface, *this) || (bed && WouldHideSleeper(*surface, *bed, *this)))) {
            engine::Physics::IgnorePair(surface->Collider(), Physics()->SupportCollider(), true);
            collidersListOverDragables.push_back(surface->Collider());  // until it has landed
            SetWorldPositionY(positionWhenPointerIsUp.y);               // it may have been lifted onto that
            surface = Physics()->PlacementHit(0, collidersListOverDragables);
            if (surface) StandOn(*surface);
            MakeWay();  // also when a save comes before it has landed
        }
        float strength = mouseDelta.Length();
        if (strength > 0.2f && !IsSaving() && mouseDelta.y > 0) Throw(strength);
        else Drop(pos, surface);
    }
    if (!IsAlive()) return;
    PlayPointerSound(pointerUp);
    const Vec2 place = WorldPosition();
    SimulateOnPointerUp(this, this, pos);
    if (Ref<ZDHovering> hover = currentHoverObject) {
        OnOverHoverExit.Raise(this, hover);
        OnOverHoverUp.Raise(this, hover);
        currentHoverObject = nullptr;
    }
    // Only now, because some things are used on a face when they are let go there, and put elsewhere.
    const bool isLeft = IsLoose() && !fallingRoutine && !IsWithSomebody() && WorldPosition() == place;
    if (hand && isLeft && !hand->Receive(this)) BeginDrop();
}

void ZDDraggableObject::Throw(float strength) {
    mouseDelta = mouseDelta.Normalized();
    Physics()->AddForce(mouseDelta * (std::min(strength * 250, 500.f) * ThrowSeconds), ForceMode::Impulse);
    RestartFalling();
}

Ref<ZDPlacementCollider> ZDDraggableObject::FindGround() {
    if (!IsKeptBySocket() && !currentHoverObject)  // a bowl may stand under a shelf
        if (Ref<ZDPlacementCollider> table = PutOntoTable(*this)) return table;
    if (Ref<ZDPlacementCollider> surface = LiftOntoSurface(*this, IsCharacterOverMenu())) return surface;
    if (IsCharacterOverMenu()) {
        IgnoreTriggerWhenNotDroppedOnGround = true;
        return nullptr;
    }
    if (const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom()) {
        float width = 2 * Physics()->DraggableCollider()->Bounds().extents.x, x = WorldPositionX();
        if (x - width < room->leftLimit) x = room->leftLimit + width;
        if (x + width > room->rightLimit) x = room->rightLimit - width;
        if (x != WorldPositionX()) SetWorldPositionX(x);
    }
    RaiseAboveFloor();
    return LiftOntoSurface(*this, false);  // above the floor it may stick in a basket that stands there
}

// What was let go below the floor line is put back above it, to fall onto it.
void ZDDraggableObject::RaiseAboveFloor() {
    RayHit floor;
    {
        TriggersHidden guard;
        floor = engine::Physics::Ray({WorldPositionX(), SupportBottom()}, {0, 1}, INFINITY,
                                     LayerMask::Of(PhysicsLayer::L_FLOOR));
    }
    Ref<ZDPlacementCollider> ground = floor.collider ? floor.collider->Owner().Get<ZDPlacementCollider>() : nullptr;
    if (!ground) return;
    Collider& support = *Physics()->SupportCollider();
    SetWorldPositionY(ground->Top() - support.Offset().y + 2 * support.Bounds().extents.y + 0.01f);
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
    if (IsSaving() || !socket->Receive(this, &tag, true, target)) return false;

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

void ZDDraggableObject::Drop(Vec2 pos, Ref<ZDPlacementCollider> surface) {
    bool stacked = !IsSaving() && DropOverOther(pos, surface);
    if (surface && !stacked) {
        // A surface that passes things on to a socket hears only of those that bump into it.
        bool mustBump = surface->onCollisionGo && !surface->Collider()->IsTrigger();
        bool stays = surface->IsRayOriginPointOverlapedCollHit() && !mustBump && !Physics()->Floats();
        if (stays) {
            StandOn(*surface);
            stays = !Sight::IsHiddenForGood(*this);  // else it falls to the front, where it is found again
        }
        Physics()->SetKinematic(stays);
        if (Physics()->Kinematic()) {
            if (!pointerUp.sound && !IsSaving()) PlaySetDownSound(*this);
            OnGroundPlaced.Raise(this, surface->Collider());
        }
    }
    if (!IsLoose()) return;
    if (!Physics()->Kinematic()) IgnoreTriggerWhenNotDroppedOnGround = true;
    if (surface && IsSaving()) StandOn(*surface);
    if (!Physics()->Kinematic() || !surface) return RestartFalling();
    StandOn(*surface);
    MakeWay();
}

// Let go above another draggable, the object shall land where that one stands, not on a shelf in between.
bool ZDDraggableObject::DropOverOther(Vec2 pos, Ref<ZDPlacementCollider>& surface) {
    auto* input = dynamic_cast<Component*>(Physics()->IsOverIInput(pos).Get());
    Ref<ZDDraggableObject> other = input ? input->Owner().Above<ZDDraggableObject>() : nullptr;
    if (!other || other->IsParked()) return false;

    float bottom = SupportBottom(), otherBottom = other->SupportBottom(), difference = otherBottom - bottom;
    if (difference >= 0) return false;
    Ref<ZDPlacementCollider> below = Physics()->PlacementHit(difference, &expectedHeight);
    auto isHidden = [this] { return Sight::IsHiddenForGood(*this); };
    if (below && (!below->IsRayOriginPointOverlapedCollHit() || Imagine(*this, *below, expectedHeight, isHidden))) {
        TriggersHidden guard;  // it will fall on, to the front
        below = Physics()->PlacementHit(difference, &expectedHeight);
    }
    if (below) below->UpdateOrdering();
    if (!IgnoreHeightInterval(bottom, otherBottom, other)) return false;
    surface = Physics()->PlacementHit(difference, &otherBottom, collidersListOverDragables);
    return true;
}

void ZDDraggableObject::StandOn(ZDPlacementCollider& surface) {
    ZDUtilities::SetParent(*this, &surface);
    surface.UpdateOrdering();
}

void ZDDraggableObject::RestartFalling() {
    EndRoutine(fallingRoutine);
    fallingRoutine = StartRoutine(YFalling());
}

void ZDDraggableObject::StayPut() {
    StopFalling();
    Physics()->SetKinematic(true);
}

void ZDDraggableObject::StopFalling() {
    EndRoutine(fallingRoutine);
    EndRoutine(rollingRoutine);
}

Routine ZDDraggableObject::YResetScaleAndRotation() {
    Ref<ZDSprites> sprites = Sprites();
    if (!HaveASocketParent()) {
        Vec2 fromScale = sprites->Scale();
        float from = sprites->LocalRotation(), turn = ShortestTurn(from, defaultRotation);
        for (float done = 0; done < 1 && !SocketBelow();) {
            done = std::min(done + TenthOfSecond, 1.f);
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

// Gives it its surface and its order, and its body to gravity.
void ZDDraggableObject::PrepareDrop() {
    Ref<ZDPlacementCollider> surface = LiftOntoSurface(*this, IsCharacterOverMenu());
    if (!surface && !IsCharacterOverMenu()) {
        RaiseAboveFloor();
        surface = LiftOntoSurface(*this, false);
    }
    SetSortingOrder(ZDUtilities::GetOrderByY(Physics()->getLowestPoint().y));
    if (surface) StandOn(*surface);
    IgnoreTriggerWhenNotDroppedOnGround = true;
    Physics()->SetKinematic(false);
    isOnCollision = false;
}

void ZDDraggableObject::BeginDrop() {
    PrepareDrop();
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
