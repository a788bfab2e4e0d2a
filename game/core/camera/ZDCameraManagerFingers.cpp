#include <algorithm>
#include <array>
#include <cmath>
#include "engine/core/Log.h"
#include "engine/core/math/Box.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Fingertip.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/Sight.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"

namespace {
bool IsInPlay(const Ref<IInput>& held) {
    auto* component = dynamic_cast<Component*>(held.Get());
    return component && component->Owner().IsActiveInHierarchy();
}

bool IsOn(ZDDraggableObject& thing, Vec2 position) {
    Ref<engine::Collider> area = thing.Physics()->DraggableCollider();
    return area && area->Contains(position);
}

/// A second finger on what another one carries takes nothing from behind it, and does not slide the room. Nor does it
/// get the thing itself as long as the other one has it, although it can be picked until its drag begins: it would jump
/// from one finger to the other. None: there is no such thing.
Ref<IInput> ThingOfAnother(int finger, Vec2 position, const Ref<IInput>& picked) {
    auto* below = dynamic_cast<Component*>(picked.Get());
    auto* thing = dynamic_cast<ZDDraggableObject*>(below);
    if (below && !thing) return nullptr;
    for (const auto& [other, held] : ZDCameraManager::Instance()->InputsWithObjects()) {
        auto* carried = dynamic_cast<ZDDraggableObject*>(held.Input.Get());
        if (!carried || held.Rests || other == finger || !Fingers::Find(other)) continue;
        if (carried == thing) return held.Input;
        if (carried->isMoving && IsOn(*carried, position) && !(thing && ZDUtilities::IsChildOf(*thing, *carried)))
            return held.Input;
    }
    return nullptr;
}
}

void ZDCameraManager::PointerMultiInput() {
    for (size_t i = 0; i < Fingers::All().size(); ++i) {
        Finger finger = Fingers::All()[i];  // a fault of what it holds must not cost another one its lift
        Log::Try([&] { RouteFinger(finger, static_cast<int>(i)); });
    }
}

void ZDCameraManager::PointerInput() {
    if (const Finger* mouse = Fingers::Find(Fingers::Mouse)) RouteFinger(Finger(*mouse), 0);
    else inputsWithoutObjects.clear();
}

void ZDCameraManager::RouteFinger(const Finger& finger, int index) {
    Camera& camera = GameCamera();
    Vec2 position = PlaceOf(finger);
    heardFinger = finger.id;
    switch (finger.phase) {
    case FingerPhase::Began: HandlePointerDown(position, finger.id); break;
    case FingerPhase::Moved: {
        Vec2 movement = camera.ScreenToWorld(finger.delta) - camera.ScreenToWorld({});
        HandlePointerHold(position, movement, finger.id, true, index);
        break;
    }
    case FingerPhase::Stationary: HandlePointerHold(position, {}, finger.id, false, index); break;
    case FingerPhase::Ended:
    case FingerPhase::Cancelled: HandlePointerUp(position, finger.id); break;
    }
}

// The view may glide on under a finger: the shelf closes at its press, or another one slides the room. As long as it
// does not move itself it is still on what it has pressed, and steers nothing. What hangs in it goes with it.
Vec2 ZDCameraManager::PlaceOf(const Finger& finger) {
    const Vec2 now = GameCamera().ScreenToWorld(finger.position);
    auto entry = inputsWithObjects.find(finger.id);
    auto* thing =
        entry == inputsWithObjects.end() ? nullptr : dynamic_cast<ZDDraggableObject*>(entry->second.Input.Get());
    if (finger.hasMoved || (thing && thing->isMoving)) return now;
    return now + (finger.startInWorld - GameCamera().ScreenToWorld(finger.start));
}

void ZDCameraManager::HandlePointerDown(Vec2 position, int fingerId) {
    // An entry from before this press belongs to a lift that nobody saw. But the interface hears of a press first,
    // and one of its buttons may have handed the finger something at this very place.
    auto stale = inputsWithObjects.find(fingerId);
    if (stale != inputsWithObjects.end() &&
        !(Fingers::IsOverInterface(fingerId) && stale->second.LastPosition == position))
        Release(fingerId, stale->second.LastPosition);

    onPointerDown.Raise(position);
    const bool hasTaken = inputsWithObjects.contains(fingerId);  // what was still at work, or what a button has given
    if (hasTaken || Fingers::IsOverInterface(fingerId) || !ZDGameManager::Instance()->GameStarted) return;

    Ref<IInput> picked = GetObjectAtPosition(position, interactiveLayer);
    if (Ref<IInput> held = ThingOfAnother(fingerId, position, picked)) {
        inputsWithObjects.try_emplace(fingerId, InputData{held, position, true});
    } else if (picked) {
        inputsWithObjects.try_emplace(fingerId, InputData{picked, position});
        picked->PointerDown(position, fingerId);
    } else {
        inputsWithoutObjects.push_back(fingerId);
        if (position.y > 0) onPointerDownUnderMenu.Raise(position);
    }
}

void ZDCameraManager::HandlePointerHold(Vec2 position, Vec2 movement, int fingerId, bool moved, int index) {
    auto entry = inputsWithObjects.find(fingerId);
    if (entry == inputsWithObjects.end()) return;
    // Whoever moves a thing first carries it, although another finger was there before.
    if (entry->second.Rests) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(entry->second.Input.Get());
        const Finger* finger = Fingers::Find(fingerId);
        if (!finger->hasMoved || !thing || !thing->IsPressed() || !TakeOver(fingerId, finger->startInWorld)) return;
    }
    entry->second.LastPosition = position;
    Ref<IInput> held = entry->second.Input;
    if (!IsInPlay(held)) {
        inputsWithObjects.erase(entry);
        return;
    }

    if (moved) {
        held->PointerDrag(position, fingerId, movement);
        entry = inputsWithObjects.find(fingerId);  // the object may have gone, or handed the finger on
        if (entry == inputsWithObjects.end() || entry->second.Input.Id() != held.Id() || !held) return;
    }
    bool isKept = held->PointerHold(position, fingerId, index + ZDDraggableObject::FirstHeldOrder);
    if (entry = inputsWithObjects.find(fingerId); entry != inputsWithObjects.end()) {
        entry->second.BeginsSlide = !isKept && !entry->second.SlidesRoom;
        entry->second.SlidesRoom = !isKept;
    }
}

void ZDCameraManager::HandlePointerUp(Vec2 position, int fingerId) {
    onPointerUp.Raise(position);
    if (auto free = std::ranges::find(inputsWithoutObjects, fingerId);
        free != inputsWithoutObjects.end() && !inputsWithObjects.contains(fingerId)) {
        inputsWithoutObjects.erase(free);
        TapBeside(position, fingerId);
    }
    if (!inputsWithObjects.contains(fingerId) || LeaveToAnother(position, fingerId)) return;
    for (int i = 0; i < 2; ++i) Release(fingerId, position);  // also what a release hands to it: nobody else will
}

// The entry goes first, or a release that makes all hands empty comes twice.
void ZDCameraManager::Release(int fingerId, Vec2 position) {
    auto entry = inputsWithObjects.extract(fingerId);
    if (entry && entry.mapped().Input && !entry.mapped().Rests) entry.mapped().Input->PointerUp(position, fingerId);
}

// What lies under this finger is its own from now on. It stays where it is, and hears nothing of that.
bool ZDCameraManager::TakeOver(int fingerId, Vec2 position) {
    InputData& own = inputsWithObjects.at(fingerId);
    auto* thing = dynamic_cast<ZDDraggableObject*>(own.Input.Get());
    auto first = inputsWithObjects.find(FingerOn(own.Input.Get()));
    if (!thing || first == inputsWithObjects.end() || !IsOn(*thing, position)) return false;
    thing->GoOnWith(first->second.LastPosition - position);
    own.LastPosition = position;
    std::swap(own.Rests, first->second.Rests);
    return true;
}

// Whoever else has a finger on it has it now. A tap beside that one counts like any other.
bool ZDCameraManager::LeaveToAnother(Vec2 position, int fingerId) {
    const InputData& own = inputsWithObjects.at(fingerId);
    auto* thing = dynamic_cast<ZDDraggableObject*>(own.Input.Get());
    if (!thing) return false;
    bool isTap = Fingers::Find(fingerId)->HasTapped();
    for (const auto& [finger, data] : inputsWithObjects) {
        if (finger == fingerId || data.Input != own.Input) continue;
        isTap &= !Fingers::AreOneTap(finger, fingerId);
        if (const Finger* other = Fingers::Find(finger); other && !own.Rests) TakeOver(finger, PlaceOf(*other));
    }
    if (!own.Rests) return false;
    inputsWithObjects.erase(fingerId);
    if (isTap && thing->IsPressed()) thing->Tap(position);
    return true;
}

// Only now is it known that this finger has not slid the room. What has left the view meanwhile takes no tap.
void ZDCameraManager::TapBeside(Vec2 position, int fingerId) {
    const Finger* finger = Fingers::Find(fingerId);
    if (!finger || !finger->HasTapped() || !CameraBounds()->Rect().Overlaps({position.x, position.y, 0, 0})) return;
    Ref<ZDClickableObject> meant = GetSwitchBeside(position);
    if (!meant) return;
    inputsWithObjects.insert_or_assign(fingerId, InputData{meant.Get(), position});
    meant->PointerDown(position, fingerId);  // which may hand something to the finger
}

Ref<IInput> ZDCameraManager::GetObjectAtPosition(Vec2 position, LayerMask layerMask) {
    return Sight::TakenAt(position, layerMask);
}

Ref<ZDClickableObject> ZDCameraManager::GetSwitchBeside(Vec2 position) {
    const float pixel = GameCamera().ScreenToWorld({0, 1}).y - GameCamera().ScreenToWorld({}).y;
    const Fingertip finger(position, pixel);
    const float width = Fingertip::Width() * pixel;
    std::array<Ref<Collider>, 128> areas;
    const int count = engine::Physics::OverlapBox(position, {width, width}, interactiveLayer, areas);
    Ref<ZDClickableObject> nearest;
    float least = INFINITY;
    for (int i = 0; i < count; ++i) {
        const Box area = areas[i]->Bounds();
        const float away = finger.AwayFrom(area.Min(), area.Max());
        if (away >= least) continue;
        Ref<IInput> inFront = GetObjectAtPosition(area.center, interactiveLayer);
        auto* clickable = dynamic_cast<ZDClickableObject*>(inFront.Get());
        if (!clickable || areas[i]->Owner().Above<IRequireOrderAndLayerUpdate>().Get() != clickable) continue;
        nearest = clickable;
        least = away;
    }
    return nearest;
}

int ZDCameraManager::FingerOn(const IInput* input) const {
    auto hasIt = [&](const auto& each) {
        return each.second.Input.Get() == input && !each.second.Rests && !each.second.SlidesRoom;
    };
    auto heard = inputsWithObjects.find(heardFinger);
    if (heard == inputsWithObjects.end() || !hasIt(*heard)) heard = std::ranges::find_if(inputsWithObjects, hasIt);
    return input && heard != inputsWithObjects.end() ? heard->first : Fingers::None;
}

int ZDCameraManager::GetNumberOfInputs() const { return static_cast<int>(GetCurrentObjects().size()); }

std::vector<Ref<IInput>> ZDCameraManager::GetCurrentObjects() const {
    std::vector<Ref<IInput>> held;
    for (const auto& [finger, data] : inputsWithObjects)
        if (!data.Rests) held.push_back(data.Input);
    return held;
}

bool ZDCameraManager::IsPointerOverInteractiveObj() const {
    return engine::Physics::Ray(ZDUtilities::PointerWorldPosition(), {}, INFINITY, interactiveLayer).collider;
}

bool ZDCameraManager::TryGetWorldPosition(int pointerId, Vec2& result) const {
    const Finger* finger = Fingers::Find(pointerId);
    if (pointerId == Fingers::Mouse) result = ZDUtilities::PointerWorldPosition();
    else result = finger ? Vec2(ZDGameManager::Instance()->gameCamera->ScreenToWorld(finger->position)) : Vec2{};
    return pointerId == Fingers::Mouse || finger;
}

void ZDCameraManager::SetDraggable(int pointerId, ZDDraggableObject* toSet) {
    Vec2 position;
    if (!TryGetWorldPosition(pointerId, position)) {
        Log::Error("Could not get pointer " + std::to_string(pointerId) + " position!");
        return;
    }
    Ref<ZDDraggableObject> next = toSet;
    if (next) next->LetGo();
    if (auto old = inputsWithObjects.find(pointerId); old != inputsWithObjects.end())
        Release(pointerId, old->second.LastPosition);
    std::erase(inputsWithoutObjects, pointerId);
    inputsWithObjects[pointerId] = {next.Get(), position};
    if (next) next->PointerDown(position, pointerId);
    if (next) next->Lift(position);
    if (next) next->cameByItself = true;  // it lay nowhere
}

void ZDCameraManager::SetDraggable(IInput* current, ZDDraggableObject* toSet, Vec2 position) {
    const int finger = FingerOn(current);
    if (finger == Fingers::None) return;
    if (toSet) toSet->SetWorldPosition(position);
    SetDraggable(finger, toSet);
}

void ZDCameraManager::DropAllObjects() {
    inputsWithoutObjects.clear();
    for (int i = 0; i < 2; ++i)  // once more for what a release hands to a finger
        for (auto& [finger, data] : std::exchange(inputsWithObjects, {})) {  // it may also drop or destroy the others
            if (!data.Input || data.Rests) continue;
            auto* draggable = dynamic_cast<ZDDraggableObject*>(data.Input.Get());
            const bool isCarried = draggable && draggable->isMoving;
            data.Input->PointerUp(data.LastPosition, finger);
            if (isCarried && data.Input && !ZDUtilities::HasParent(draggable)) draggable->BeginDrop();
        }
}

void ZDCameraManager::DropDraggable(ZDDraggableObject* obj) {
    const int finger = FingerOn(obj);
    if (finger != Fingers::None && !obj->HaveASocketParent())
        Release(finger, inputsWithObjects.at(finger).LastPosition);
}

bool ZDCameraManager::Forget(const IInput* input, Vec2& position) {
    for (const auto& [finger, data] : inputsWithObjects)
        if (data.Input.Get() == input && !data.Rests) position = data.LastPosition;
    return std::erase_if(inputsWithObjects, [&](const auto& each) { return each.second.Input.Get() == input; }) > 0;
}
