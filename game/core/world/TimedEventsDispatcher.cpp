#include "game/core/world/TimedEventsDispatcher.h"
#include <algorithm>
#include <functional>
#include "engine/core/Clock.h"

void TimedEventsDispatcher::Add(const Event<Object*>& called, float delay, bool beginNow) {
    events.push_back({delay, beginNow ? 0.0 : Clock::Now() + delay, called});
}

void TimedEventsDispatcher::Remove(int index) {
    if (index >= 0 && std::find(toRemove.begin(), toRemove.end(), index) == toRemove.end()) toRemove.push_back(index);
}

void TimedEventsDispatcher::Update() {
    std::sort(toRemove.begin(), toRemove.end(), std::greater());
    for (int index : toRemove) events.erase(events.begin() + index);
    toRemove.clear();

    for (size_t i = 0; i < events.size(); ++i) {  // callbacks may add more
        if (!Clock::Reached(events[i].lastTime)) continue;
        events[i].lastTime = Clock::Now() + events[i].delayBetwenCalls;
        Event<Object*> called = events[i].Called;
        called.Raise(nullptr);
    }
}
