#include "game/core/world/TimedEventsDispatcher.h"
#include <algorithm>
#include <functional>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"

TimedEventsDispatcher::~TimedEventsDispatcher() {
    for (const Ref<TimedEvent>& event : events) Destroy(event);
}

void TimedEventsDispatcher::Add(const Event<Object*>& called, float delay, bool beginNow) {
    TimedEvent& event = *events.emplace_back(new TimedEvent);
    event.delayBetwenCalls = delay;
    event.lastTime = beginNow ? 0.0 : Clock::Now() + delay;
    event.Called = called;
}

void TimedEventsDispatcher::Remove(int index) {
    if (index >= 0 && std::find(toRemove.begin(), toRemove.end(), index) == toRemove.end()) toRemove.push_back(index);
}

void TimedEventsDispatcher::Update() {
    std::sort(toRemove.begin(), toRemove.end(), std::greater());
    for (int index : toRemove) {
        Destroy(events[index]);
        events.erase(events.begin() + index);
    }
    toRemove.clear();

    for (size_t i = 0; i < events.size(); ++i) {  // callbacks may add more
        const Ref<TimedEvent> event = events[i];
        if (!Clock::Reached(event->lastTime)) continue;
        event->lastTime = Clock::Now() + event->delayBetwenCalls;
        event->Called.Raise(event);
    }
}

void TimedEventsDispatcher::TimedEvent::Describe(TypeBuilder<TimedEvent>& type) {
    type.Name("Game", "Zandrel.Core.ZDGameManager+TimedEventsDispatcher+TimedEvent");
    type.Base<Object>();
}
template struct Registered<TimedEventsDispatcher::TimedEvent>;
