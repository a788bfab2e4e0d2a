#include <algorithm>
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/math/Box.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/CarriedThingsShown.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/objects/ZDTurn.h"
#include "game/core/resting/TakenFrom.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoomNavigator.h"

namespace {
constexpr float TenthOfASecond = 10 * Clock::FrameTime;  // progress a frame of what lasts 0.1 s
constexpr float MenuScale = 1.06f;

/// A gift is handed to a finger that points beside it, a pet wakes up or turns round. The finger ends up on it again.
void ComeToFinger(ZDDraggableObject& thing) {
    constexpr float Share = 0.1f;  // of the way, in a frame
    Ref<Collider> pick = thing.Physics()->DraggableCollider();
    const Vec2 grip = thing.WorldPosition() - thing.pointerOffset;
    if (!pick || thing.draggableOffset != Vec2{} || pick->Contains(grip)) return;
    thing.pointerOffset += (grip - Vec2(pick->Bounds().center)) * Share;
}
}

bool ZDDraggableObject::IsParked() const {
    auto menu = BottomMenu::Instance();
    return menu && menu->ContainsObjectSlowCheck(Owner());
}
bool ZDDraggableObject::IsParkedInMenu(Vec2 pos) const { return pos.y < 0 && IsParked(); }

void ZDDraggableObject::PointerDown(Vec2 pos, int) {
    pointerDownPosition = pos;
    startPositionWhenPointerIsDown = WorldPosition();
    pointerOffset = WorldPosition() - pos;
    if (draggableOffset != Vec2{}) pointerOffset.y = std::abs(WorldPositionY() - SpriteBounds().yMin());
    if (IsParkedInMenu(pos)) {
        tapTimerInMenu = static_cast<float>(Clock::Now()) + 0.1f;
        return;
    }
    HangInAir(true);
    Bounce();
    PlayPointerSound(pointerDown);
    OnPressed.Raise(this, pos);
}

// What falls or floats stops under a finger, and goes on when that has lifted.
void ZDDraggableObject::HangInAir(bool isHeld) {
    if (!HaveASocketParent() && (IsFalling() || Physics()->Floats())) Physics()->SetKinematic(isHeld);
}

// Somebody has carried this off with its basket, the shelf has opened under the finger, or the room has taken this out
// of view. It comes back to no finger that it has left. But where the view has only glided on, as when the shelf closes
// at the press, it comes to the finger that pulls it.
bool ZDDraggableObject::HasLeft(int finger) {
    constexpr float Far = 1;  // further than a finger trembles
    const Finger* touch = Fingers::Find(finger);
    if (!IsPressed() || IsParked() || !touch) return false;
    const Vec2 place = ZDCameraManager::Instance()->GameCamera().ScreenToWorld(touch->start);
    const Vec2 way = WorldPosition() - startPositionWhenPointerIsDown - (place - pointerDownPosition);
    if (way.Length() <= Far) return false;
    auto menu = BottomMenu::Instance();
    return IsInFinger(*this) || (menu && menu->isVisible && place.y < 0) ||
           !ZDCameraBounds::Instance()->Rect().Overlaps(SpriteBounds());
}

void ZDDraggableObject::GoOnWith(Vec2 offset) {
    pointerDownPosition -= offset;
    pointerOffset += offset;
}

void ZDDraggableObject::Lift(Vec2 pos) {
    TakenFrom::Note(*this);
    UpdateSorting(0, SpriteLayer::S_DRAGGABLE);
    isOnCollision = false;
    isMoving = true;
    cameByItself = goesHome = false;
    Physics()->SetSimulated(false);
    dropSoundVolume = 1;
    startPositionWhenPointerIsDown = WorldPosition();
    offsetAnimationProgress = 1;  // who hands the finger on from in here puts nothing back into a socket
    Physics()->ResetDefaultValues();
    const Vec2 finger = startPositionWhenPointerIsDown - pointerOffset;
    const Vec2 grip = Sprites()->AtFullSize([&] { return Sprites()->WorldToLocal(finger); });
    wasUsed = false;
    if (_currentSocketParent) {
        Sprites()->SetLocalRotation(defaultRotation);
        _currentSocketParent->Remove(this);
        _currentSocketParent = nullptr;
    }
    RestoreIgnoredCollidersFromInterval();
    Ref<ZDPlacementCollider> surface = ZDPlacementCollider::Under(*this);
    if (ZDUtilities::HasParent(this)) ZDUtilities::FreeTransform(*this);  // a ladle is made for the finger as it is
    if (surface) surface->UpdateOrdering();
    lastNavigator = nullptr;  // the time over a door counts anew
    timeOverNavigator = 0;
    Physics()->SetKinematic(true);
    if (draggableOffset == Vec2{}) TurnAboutFinger(grip);

    StopFalling();
    StopRoutine(std::exchange(resetScaleAndRotateRoutine, {}));
    if (!scaleAndRotateRoutine) scaleAndRotateRoutine = StartRoutine(YScaleAndRotate());
    lastWorldPosition = WorldPosition();
    mouseDelta = {};
    SimulateOnPointerDown(this, this, pos);
    offsetAnimationProgress = 0;
}

// What rests turned or mirrored is held upright. The spot that the finger has taken stays under it, however far the
// thing's own middle is from there.
void ZDDraggableObject::TurnAboutFinger(Vec2 grip) {
    ZDSprites& sprites = *Sprites();
    float angle = sprites.LocalRotation();
    sprites.SetLocalRotation(draggableRotation);
    pointerOffset = WorldPosition() - sprites.AtFullSize([&] { return Vec2(sprites.Place().ToWorld({grip, 0})); });
    sprites.SetLocalRotation(angle);
}

// Twenty in a row would rattle like a machine. What is long may be a tone, and a guitar stays in tune.
void ZDDraggableObject::PlayPointerSound(const Pointer& pointer) {
    constexpr float Click = 0.4f;  // seconds
    static Random pitches(1);      // of its own: a sound changes nothing else that is left to chance
    auto sounds = ZDSoundManager::Instance();
    if (!sounds || !pointer.sound) return;
    Ref<ZDAudioController> voice = sounds->Play(pointer.sound, pointer.volume);
    if (voice && pointer.sound->Length() < Click) voice->SetPitch(pitches.Between(0.94f, 1.06f));
}

Routine ZDDraggableObject::YScaleAndRotate() {
    Ref<ZDSprites> sprites = Sprites();
    Tweens::Stop(&sprites->Owner(), TweenKind::ScaleTo);  // it may still bounce
    Vec2 lifted = Vec2{1, 1} * (1 + draggableScale * 0.01f);
    float from = sprites->LocalRotation(), turn = ShortestTurn(from, draggableRotation);
    for (float done = 0; done < 1 && isMoving;) {
        done = std::min(done + TenthOfASecond, 1.f);
        sprites->SetScale(Vec2{1, 1} + (lifted - Vec2{1, 1}) * done);
        sprites->SetLocalRotation(from + turn * done);
        co_await NextFrame();
    }
    if (isMoving) {
        sprites->SetScale(lifted);
        sprites->SetLocalRotation(draggableRotation);
    }
    RefitPickCollider();
    OnEndRotation.Raise(this);
    scaleAndRotateRoutine = {};
}

bool ZDDraggableObject::PointerHold(Vec2 pos, int finger, int order) {
    if (IsParkedInMenu(pos)) {
        GrowInMenu();
        return false;
    }
    if (HasLeft(finger)) LetGo();
    else if (!isMoving && Fingers::HasMoved(finger)) Lift(pos);
    if (!IsHeld()) return true;

    Vec2 target = FollowFinger(pos, finger);
    UpdateSorting(order + bonusOrderWhenHeld, SpriteLayer::S_DRAGGABLE);

    // Every step below calls foreign code that may let go of the object, hand it over or destroy it.
    FindGoal(pos);
    const Ref<ISensitive> over = goal.over;
    pointerHoldPosition = pos;
    Ref<ZDSocket> socketBefore = _currentSocketParent;
    TellRegions(over, pos);
    if (!IsHeld()) return true;
    if (finger != Fingers::None) HoldOverNavigator(pos, target);
    if (!IsHeld()) return true;
    TellSockets(dynamic_cast<ZDSocket*>(over.Get()), socketBefore, pos);
    if (!IsHeld()) return true;
    CarriedThingsShown others(this);
    OnPointerHold.Raise(this, pos);
    return true;
}

// A parked object swells to show that it is about to leave the menu.
void ZDDraggableObject::GrowInMenu() {
    if (tapTimerInMenu <= 0 || Clock::Now() <= tapTimerInMenu) return;
    float elapsed = static_cast<float>(Clock::Now() - tapTimerInMenu);
    if (elapsed > 0.1f) tapTimerInMenu = 0;
    Sprites()->SetScale(Vec2{1, 1} * (1 + (MenuScale - 1) * std::min(10 * elapsed, 1.f)));
}

Vec2 ZDDraggableObject::FollowFinger(Vec2 pos, int finger) {
    ComeToFinger(*this);
    const Device& device = Device::Current();
    float lift = 2 / (device.screen.y / device.dpi);  // more on a small screen, where a finger hides more
    if (offsetAnimationProgress == 0) behind = WorldPosition() - pos - pointerOffset;
    Vec2 target =
        pos + pointerOffset + draggableOffset * lift * offsetAnimationProgress + behind * (1 - offsetAnimationProgress);
    offsetAnimationProgress = std::min(offsetAnimationProgress + TenthOfASecond, 1.f);
    if (lockPosition) return target;

    Rectangle view = ZDCameraBounds::Instance()->Rect(), sprites = SpriteBounds();
    Vec2 place = Sprites()->WorldPosition();  // what pours shows its picture elsewhere
    float left = view.xMin() + place.x - sprites.xMin(), right = view.xMax() - (sprites.xMax() - place.x);
    float top = view.Top().y - (sprites.Top().y - place.y);
    Vec2 inside{target.x < left ? left : std::min(target.x, right), target.y < -999 ? -999 : std::min(target.y, top)};
    SetWorldPosition(inside);
    // Only the finger throws it: neither the view that glides, nor the way by which it catches up. Where the view's
    // edge holds it back, it is not thrown that way.
    const Finger* touch = Fingers::Find(finger);
    const Camera& camera = ZDCameraManager::Instance()->GameCamera();
    Vec2 way = touch ? camera.ScreenToWorld(touch->delta) - camera.ScreenToWorld({}) : Vec3{};
    if (inside.x != target.x) way.x = 0;
    if (inside.y != target.y) way.y = 0;
    if (!touch || touch->phase != FingerPhase::Ended || way != Vec2{})  // as it lifts it mostly reports no way
        mouseDelta += (way - mouseDelta) * std::min(30 * Clock::FrameTime, 1.f);
    lastWorldPosition = inside;
    return target;
}

void ZDDraggableObject::FindGoal(Vec2 pos) {
    goal = Goal::At(pos, *this, wasUsed && (pos - usedAt).Length() < ZDCameraBounds::Instance()->Tremble());
    if (!goal.isUsed) return;
    // A comb works on all hair that it is held to, but at a mouth only a bite tells: the plate may be empty.
    const HoveringData* bites = goal.over->GetHoverData(this);
    if (!dynamic_cast<ZDSocket*>(goal.over.Get()) && !(bites && bites->wasUsed)) return;
    wasUsed = true;
    usedAt = pos;
}

void ZDDraggableObject::TellRegions(Ref<ISensitive> region, Vec2 pos) {
    const Ref<ZDHovering> hover = dynamic_cast<ZDHovering*>(region.Get());
    if (region != currentSensitive) {
        if (currentSensitive) currentSensitive->LeaveRegion(this, this, pos);
        if (currentHoverObject) OnOverHoverExit.Raise(this, currentHoverObject);
        if (!IsHeld()) return;
        currentSensitive = region;
        if (currentSensitive) {
            currentSensitive->EnterRegion(this, this, pos);
            if (hover) OnOverHoverEnter.Raise(this, hover);
        }
    } else if (currentSensitive) {
        currentSensitive->HoldOverRegion(this, this, pos);
        if (hover) OnOverHoverHold.Raise(this, hover);
    }
    if (IsHeld()) currentHoverObject = hover;
}

// The door back may be right under a finger that has just come through: it leads nowhere until the finger has been
// beside it.
void ZDDraggableObject::HoldOverNavigator(Vec2 pos, Vec2 target) {
    constexpr float HasJustCome = -INFINITY;
    auto* input = dynamic_cast<Component*>(Physics()->IsOverIInput(pos, ZDPhysics::SweepType::RaycastFromMouse).Get());
    Ref<ZDRoomNavigator> navigator = input ? input->Owner().Get<ZDRoomNavigator>() : nullptr;
    const bool isOther = std::exchange(lastNavigator, navigator) != navigator;
    if (!navigator || (isOther && timeOverNavigator != HasJustCome)) {
        timeOverNavigator = 0;
        return;
    }
    timeOverNavigator += Clock::FrameTime;
    if (timeOverNavigator <= ChangeRoomTime) return;
    timeOverNavigator = 0;
    if (navigator->ignoreAutomaticRoomChange || roomIgnoreInterogations.Invoke(&navigator->goToRoom)) return;

    float before = ZDCameraBounds::Instance()->WorldPositionX();
    navigator->ChangeRoomForHeldThing();
    if (!IsAlive()) return;
    if (isMoving) timeOverNavigator = HasJustCome;
    SetWorldPosition({target.x + ZDCameraBounds::Instance()->WorldPositionX() - before, target.y});
    if (!isMoving) BeginDrop();  // arriving in the start room lets go of everything
}

void ZDDraggableObject::TellSockets(Ref<ZDSocket> socket, Ref<ZDSocket> old, Vec2 pos) {
    if (old && socket != old) {
        OnOverSocketExit.Raise(this, old);
        if (old) old->LeaveRegion(this, this, pos);
    }
    if (socket && socket != old) {
        OnOverSocketEnter.Raise(this, socket);
    } else if (socket) {
        OnOverSocketHold.Raise(this, socket);
        if (socket) socket->HoldOverRegion(this, this, pos);
    }
    if (!IsHeld()) return;
    SetCurrentSocketTag(socket ? ContainsSocketTag(socket->socketTag) : nullptr);
    if (_currentSocketParent == old) _currentSocketParent = _hasSocketTag ? socket : nullptr;  // else a handler decided
    if (old && !_hasSocketTag) old->LeaveRegion(this, this, pos);  // a handler may have taken the tag
}

void ZDDraggableObject::PointerDrag(Vec2 pos, int, Vec2) {
    if (!isMoving) return;
    {
        CarriedThingsShown others(this);
        OnPointerDrag.Raise(this, pos);
    }
    if (currentSensitive) currentSensitive->DragOverRegion(this, this, pos);
    if (_currentSocketParent) OnOverSocketDrag.Raise(this, _currentSocketParent);
    if (currentHoverObject) OnOverHoverDrag.Raise(this, currentHoverObject);
}
