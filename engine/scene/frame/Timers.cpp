#include <algorithm>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/frame/Due.h"

namespace engine {

namespace {

struct PendingCall {
    Ref<Component> on;
    void (Component::*method)();
    int64_t due;  // a frame
    int rhythm;   // frames between two calls; 0: only one
    bool isOver = false;
};

std::vector<PendingCall> pendingCalls;  // in the order of request

}

void Component::CallOwn(OwnMethod method, float seconds) {
    pendingCalls.push_back({this, method, Clock::Frame() + Clock::Frames(seconds), 0});
    hasCalls = true;
}

void Component::CallOwn(OwnMethod method, float first, float interval) {
    pendingCalls.push_back({this, method, Clock::Frame() + Clock::Frames(first), Clock::Frames(interval)});
    hasCalls = true;
}

void Component::CancelOwn(OwnMethod method) {
    for (PendingCall& call : pendingCalls)
        if (call.on.Id() == Id() && call.method == method) call.isOver = true;
}

void Component::CancelCalls() {
    for (PendingCall& call : pendingCalls)
        if (call.on.Id() == Id()) call.isOver = true;
}

void Due::Timers() {
    for (size_t i = 0, count = pendingCalls.size(); i < count; ++i) {
        if (pendingCalls[i].isOver || pendingCalls[i].due > Clock::Frame()) continue;
        if (pendingCalls[i].rhythm) pendingCalls[i].due += pendingCalls[i].rhythm;
        else pendingCalls[i].isOver = true;
        const Ref<Component> on = pendingCalls[i].on;
        const auto method = pendingCalls[i].method;
        if (on.IsAlive()) Log::Try([&] { (*on.*method)(); }, on);
    }
    std::erase_if(pendingCalls, [](const PendingCall& call) { return call.isOver || !call.on.IsAlive(); });
}

}
