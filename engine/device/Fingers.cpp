#include "engine/device/Fingers.h"
#include <algorithm>
#include <cmath>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/render/Camera.h"

namespace engine {

namespace {

struct WaitingFinger {
    FingerEvent event;
    bool cancels = false;  // instead of what the event says
};

std::vector<Finger> fingersNow;
std::vector<int> takenFingers;              // whose press the interface has
std::vector<WaitingFinger> waitingFingers;  // in the order they came, for all fingers
std::vector<int> servedFingers;             // had their event in this frame
Vec2 lastPointer;

bool HasFinger(const std::vector<int>& ids, int id) { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

bool IsLifted(const Finger& finger) {
    return finger.phase == FingerPhase::Ended || finger.phase == FingerPhase::Cancelled;
}

Finger* FindFinger(int id) {
    for (Finger& finger : fingersNow)
        if (finger.id == id) return &finger;
    return nullptr;
}

/// Once everything that waits has happened.
bool WillBeDown(int id) {
    for (size_t i = waitingFingers.size(); i-- > 0;) {
        const WaitingFinger& waiting = waitingFingers[i];
        if (waiting.event.id != id || waiting.event.action == FingerAction::Move) continue;
        return waiting.event.action == FingerAction::Down;
    }
    const Finger* finger = FindFinger(id);
    return finger && !IsLifted(*finger);
}

void MoveFinger(Finger& finger, FingerPhase phase, Vec2 position) {
    finger.phase = phase;
    finger.delta = position - finger.position;
    finger.position = position;
    finger.hasMoved |= (position - finger.start).Length() > Fingers::Tremble * Device::Current().screen.y;
    lastPointer = position;
}

Vec2 InPixels(const FingerEvent& event) {
    if (!event.inWorld) return event.position;
    Ref<Camera> camera = Camera::Main();
    return camera ? camera->WorldToScreen({event.position, 0}) : event.position;
}

/// False: the event needs another frame.
bool TakeEvent(const WaitingFinger& waiting) {
    const FingerEvent& event = waiting.event;
    Finger* finger = FindFinger(event.id);
    if (waiting.cancels) {
        if (finger) finger->phase = FingerPhase::Cancelled;
        return true;
    }
    Vec2 position = InPixels(event);
    if (event.action == FingerAction::Down) {
        if (finger) {  // pressed again without a lift: the old press ends first
            finger->phase = FingerPhase::Cancelled;
            return false;
        }
        Ref<Camera> camera = Camera::Main();
        const Vec2 inWorld = camera ? Vec2(camera->ScreenToWorld(position)) : Vec2{};
        fingersNow.push_back({event.id, FingerPhase::Began, position, {}, 0, position, Clock::Now(), inWorld});
        lastPointer = position;
    } else if (finger) {
        if (event.action == FingerAction::Up) MoveFinger(*finger, FingerPhase::Ended, position);
        else if (position != finger->position) MoveFinger(*finger, FingerPhase::Moved, position);
    }
    return true;
}

}

std::span<const Finger> Fingers::All() { return fingersNow; }
const Finger* Fingers::Find(int id) { return FindFinger(id); }
bool Fingers::HasMoved(int id) {
    const Finger* finger = FindFinger(id);
    return finger && finger->hasMoved;
}
bool Fingers::AreOneTap(int a, int b) {
    const Finger *one = FindFinger(a), *other = FindFinger(b);
    return one && other && std::abs(one->since - other->since) < OneTap;
}
bool Fingers::IsOverInterface(int id) { return HasFinger(takenFingers, id); }
Vec2 Fingers::PointerPosition() { return lastPointer; }

float Fingers::AxisX(int id) {
    const Finger* finger = FindFinger(id);
    return finger ? 96 * finger->delta.x / static_cast<float>(std::max(Window::Width(), 1)) : 0;
}

bool Fingers::Feed(const FingerEvent& event) {
    if (event.action != FingerAction::Down && !WillBeDown(event.id)) return false;
    waitingFingers.push_back({event});
    return true;
}

bool Fingers::FeedLatest(const FingerEvent& event) {
    if (event.action == FingerAction::Move) {
        for (size_t i = waitingFingers.size(); i-- > 0;) {
            FingerEvent& last = waitingFingers[i].event;
            if (last.id != event.id) continue;
            if (last.action != FingerAction::Move) break;
            last = event;
            return true;
        }
    }
    return Feed(event);
}

void Fingers::Take(int id) {
    if (FindFinger(id) && !HasFinger(takenFingers, id)) takenFingers.push_back(id);
}

void Fingers::Scale(Vec2 by) {
    auto scale = [&](Vec2& place) { place = {place.x * by.x, place.y * by.y}; };
    for (Finger& finger : fingersNow) scale(finger.position), scale(finger.start);
    for (WaitingFinger& waiting : waitingFingers)
        if (!waiting.event.inWorld) scale(waiting.event.position);
    scale(lastPointer);
}

void Fingers::CancelAll() {
    waitingFingers.clear();
    for (const Finger& finger : fingersNow)
        if (!IsLifted(finger)) waitingFingers.push_back({{finger.id, FingerAction::Up, finger.position}, true});
}

bool Fingers::IsFree(int id) {
    const Finger* finger = FindFinger(id);
    return (!finger || IsLifted(*finger)) &&
           std::none_of(waitingFingers.begin(), waitingFingers.end(),
                        [&](const WaitingFinger& waiting) { return waiting.event.id == id; });
}

void Fingers::BeginFrame() {
    for (const Finger& finger : fingersNow)
        if (IsLifted(finger)) std::erase(takenFingers, finger.id);
    std::erase_if(fingersNow, IsLifted);
    for (Finger& finger : fingersNow) {
        finger.phase = FingerPhase::Stationary;
        finger.delta = {};
        finger.deltaTime = Clock::FrameTime;
    }

    servedFingers.clear();
    std::erase_if(waitingFingers, [](const WaitingFinger& waiting) {
        if (HasFinger(servedFingers, waiting.event.id)) return false;
        servedFingers.push_back(waiting.event.id);
        return TakeEvent(waiting);
    });
}

}
