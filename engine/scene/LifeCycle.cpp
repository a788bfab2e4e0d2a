#include "engine/scene/LifeCycle.h"
#include <algorithm>
#include <vector>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/ClassSteps.h"

namespace engine {

namespace {
/// Those whom a running call reaches. Calls nest: each puts its own on top and takes them off again.
/// Dead ones may stand here, because memory is only freed between two frames.
std::vector<Component*> reached;

/// Components that wait for their first step.
struct StartQueue {
    std::vector<Ref<Component>> waiting;
    size_t next = 0;

    Component* Take() {
        while (next < waiting.size())
            if (Component* component = waiting[next++]) return component;
        waiting.clear();
        next = 0;
        return nullptr;
    }
};
StartQueue startsFirst, starts, startsLast;

uint32_t lastWakeNumber = 0;
}

template <class... A>
void LifeCycle::Call(Component& component, const char* name, void (Component::*callback)(A...), A... arguments) {
    try {
        (component.*callback)(arguments...);
    } catch (...) {
        Report(component, name);
    }
}

void LifeCycle::Report(const Component& component, const char* callback) {
    Log::Exception(std::string(component.type->Name()) + "." + callback + ": " + TextOf(std::current_exception()),
                   &component);
}

bool LifeCycle::BelongsOn(const Component& component) { return component.enabled && IsReached(component); }

bool LifeCycle::IsReached(const Component& component) {
    return component.owner->IsActiveInHierarchy() && component.owner->scene && !component.condemned &&
           component.IsAlive();
}

void LifeCycle::Wake(Component& component) {
    component.woke = true;
    component.wakeNumber = ++lastWakeNumber;
    ClassSteps::Add(component);
    Call(component, "Wake", &Component::Wake);
}

void LifeCycle::TurnOn(Component& component) {
    component.isOn = true;
    if (component.started) {
        ClassSteps::SetRunning(component, true);
    } else if (!component.waitsForStart) {
        component.waitsForStart = true;
        const Type& type = *component.type;
        (type.goesFirst ? startsFirst : type.startsLast ? startsLast : starts).waiting.emplace_back(&component);
    }
    Call(component, "OnEnabled", &Component::OnEnabled);
}

void LifeCycle::TurnOff(Component& component) {
    component.isOn = false;
    ClassSteps::SetRunning(component, false);
    Call(component, "OnDisabled", &Component::OnDisabled);
}

void LifeCycle::End(Component& component) {
    if (component.woke && !component.hasEnded && component.IsAlive()) {
        component.hasEnded = true;
        Call(component, "OnDestroyed", &Component::OnDestroyed);
    }
}

void LifeCycle::Collect(SceneObject& object, bool inactiveToo) {
    for (size_t i = 1; i < object.components.size(); ++i)
        reached.push_back(object.components[i]);  // the transform has no callbacks
    for (Transform* child : object.place->children)
        if (child->owner->active || inactiveToo) Collect(*child->owner, inactiveToo);
}

void LifeCycle::Follow(std::span<SceneObject* const> roots) {
    size_t from = reached.size();
    for (SceneObject* root : roots) Collect(*root, false);
    size_t to = reached.size();

    auto fetchAhead = [to](size_t i) {  // a full room waits for its memory
        if (i + 8 >= to) return;
        __builtin_prefetch(reached[i + 8]);
        __builtin_prefetch(reached[i + 4]->owner);
    };
    bool goesFirst = false, endsSomething = false;
    for (size_t i = from; i < to; ++i) {
        fetchAhead(i);
        goesFirst |= reached[i]->type->goesFirst;
        endsSomething |= reached[i]->isOn || reached[i]->hasRoutines;
    }
    if (goesFirst)
        std::stable_partition(reached.begin() + from, reached.end(),
                              [](Component* component) { return component->type->goesFirst; });

    for (size_t i = from; i < to && endsSomething; ++i)
        if (reached[i]->hasRoutines && !reached[i]->owner->IsActiveInHierarchy()) reached[i]->StopRoutines();
    for (size_t i = from; i < to && endsSomething; ++i)
        if (reached[i]->isOn && !BelongsOn(*reached[i])) TurnOff(*reached[i]);
    for (size_t i = from; i < to; ++i) {
        fetchAhead(i);
        Component& component = *reached[i];
        if (!component.woke && IsReached(component)) Wake(component);
    }
    for (size_t i = from; i < to; ++i) {
        fetchAhead(i);
        if (!reached[i]->isOn && reached[i]->woke && BelongsOn(*reached[i])) TurnOn(*reached[i]);
    }
    reached.resize(from);
}

void LifeCycle::Follow(Component& component) {
    if (component.isOn && !BelongsOn(component)) TurnOff(component);
    if (!component.woke && IsReached(component)) Wake(component);
    if (!component.isOn && component.woke && BelongsOn(component)) TurnOn(component);
}

void LifeCycle::StartPending() {
    while (true) {
        Component* component = startsFirst.Take();
        if (!component) component = starts.Take();
        if (!component) component = startsLast.Take();
        if (!component) return;

        component->waitsForStart = false;
        if (!component->isOn) continue;  // it waits anew when it is enabled
        component->started = true;
        Call(*component, "Start", &Component::Start);
        if (component->isOn) ClassSteps::SetRunning(*component, true);
    }
}

template <void (Component::*step)()> void LifeCycle::RunSteps(const char* name, bool Type::*has) {
    for (ClassSteps& steps : ClassSteps::All()) {
        if (!(steps.type->*has)) continue;
        steps.running.Each(steps.members.size(), [&](size_t place) {  // who wakes meanwhile comes in the next frame
            Component& component = *steps.members[place];
            try {
                (component.*step)();
            } catch (...) {
                Report(component, name);
            }
        });
    }
}

void LifeCycle::Update() { RunSteps<&Component::Update>("Update", &Type::hasUpdate); }
void LifeCycle::LateUpdate() { RunSteps<&Component::LateUpdate>("LateUpdate", &Type::hasLateUpdate); }

template <class... A> void LifeCycle::Tell(const char* name, void (Component::*callback)(A...), A... arguments) {
    std::vector<Ref<Component>> all;
    Scenes::All(all);
    std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a->wakeNumber < b->wakeNumber; });
    for (const Ref<Component>& component : all)
        if (component && component->isOn) Call(*component, name, callback, arguments...);
}

void LifeCycle::Pause(bool paused) { Tell("OnPause", &Component::OnPause, paused); }
void LifeCycle::Focus(bool focused) { Tell("OnFocus", &Component::OnFocus, focused); }

}
