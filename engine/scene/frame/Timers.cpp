#include <algorithm>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/frame/Due.h"

namespace engine {

namespace {

struct PendingCall {
    Ref<Component> on;
    const MethodInfo* method;  // of several with this name, the call takes the one without arguments
    int64_t due;               // a frame
    int rhythm;                // frames between two calls; 0: only one
    bool isOver = false;
};

std::vector<PendingCall> pendingCalls;  // in the order of request

bool AddCall(Component& on, std::string_view method, float first, int rhythm) {
    const MethodInfo* found = TypeOf(on).Method(method);
    if (found) pendingCalls.push_back({&on, found, Clock::Frame() + Clock::Frames(first), rhythm});
    else Log::Warning("There is no method " + std::string(method) + " to call later", &on);
    return found;
}

}

void Component::CallLater(std::string_view method, float seconds) { hasCalls |= AddCall(*this, method, seconds, 0); }

void Component::CallRepeatedly(std::string_view method, float first, float interval) {
    hasCalls |= AddCall(*this, method, first, Clock::Frames(interval));
}

void Component::CancelCalls(std::string_view method) {
    for (PendingCall& call : pendingCalls)
        if (call.on.Id() == Id() && call.method->name == method) call.isOver = true;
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
        Ref<Component> on = pendingCalls[i].on;
        if (on.IsAlive()) Log::Try([&] { Call(*on, pendingCalls[i].method->name); }, on);
    }
    std::erase_if(pendingCalls, [](const PendingCall& call) { return call.isOver || !call.on.IsAlive(); });
}

}
