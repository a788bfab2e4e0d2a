#include "engine/scene/Routine.h"
#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <vector>
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/frame/Due.h"

namespace engine {

namespace {

using Until = RoutinePromise::Until;

struct RunningRoutine {
    uint64_t number = 0;  // counts starts
    Ref<Component> owner;
    std::vector<Routine::Handle> stack;  // itself, then its child, its child's child, ...
    Until until = Until::Frames;
    int64_t due = 0;  // the frame in which it goes on
    bool isRunning = false, isOver = false;
    bool isTagged = false, isLate = false;  // see TaggedRoutines
    std::string tag;
};

/// In the order of their start. Those that are over stay until nobody walks the list. Never freed: some may
/// still wait when the process ends.
auto& routines = *new std::vector<std::unique_ptr<RunningRoutine>>;
auto& spareRoutines = *new std::vector<std::unique_ptr<RunningRoutine>>;
uint64_t startedRoutines = 0;
size_t walkedRoutines = 0;  // so many at the beginning of the list must keep their place
int64_t lastEndOfFrame = 0;

/// By size, in steps of 64 bytes. The sanitizer gets none: it shall see who uses a routine that is gone.
#ifdef __SANITIZE_ADDRESS__
auto& spareMemory = *new std::array<std::vector<void*>, 0>;
#else
auto& spareMemory = *new std::array<std::vector<void*>, 16>;
#endif

int64_t DueFrame(const RoutinePromise& wait) {
    int64_t now = Clock::Frame();
    if (wait.until == Until::EndOfFrame) return lastEndOfFrame < now ? now : now + 1;
    return wait.until == Until::PhysicsStep ? now + 1 : now + wait.frames;
}

void FreeFrames(RunningRoutine& routine) {
    while (!routine.stack.empty()) {  // children first: they may use what their parents hold
        Routine::Handle last = routine.stack.back();
        routine.stack.pop_back();
        last.destroy();
    }
}

void StopRunning(RunningRoutine& routine) {
    routine.isOver = true;
    if (routine.isRunning) return;  // it finishes its stretch first
    routine.isRunning = true;       // destructors may start and stop others
    FreeFrames(routine);
    routine.isRunning = false;
}

/// Up to the next wait for time. Children are part of it, also when one ends or the next begins.
void GoOn(RunningRoutine& routine) {
    routine.isRunning = true;
    while (!routine.stack.empty()) {
        Routine::Handle last = routine.stack.back();
        last.resume();
        if (last.done()) {
            std::exception_ptr error = last.promise().error;
            routine.stack.pop_back();
            last.destroy();
            if (!routine.stack.empty()) routine.stack.back().promise().error = error;
            else if (error) Log::Exception(error, routine.owner);
        } else if (last.promise().until == Until::Child) {
            routine.stack.push_back(last.promise().child);
        } else {
            routine.until = last.promise().until;
            routine.due = DueFrame(last.promise());
            break;
        }
    }
    if (routine.isOver) FreeFrames(routine);
    else if (routine.stack.empty()) routine.isOver = true;
    routine.isRunning = false;
}

void Recycle(std::unique_ptr<RunningRoutine>& routine) {
    routine->isOver = routine->isTagged = routine->isLate = false;
    spareRoutines.push_back(std::move(routine));
}

void ForgetEndedRoutines() {
    size_t kept = 0;
    for (auto& routine : routines)
        if (routine->isOver) Recycle(routine);
        else std::swap(routines[kept++], routine);
    routines.resize(kept);
}

void GoOnWhere(Until until, bool late = false) {
    walkedRoutines = routines.size();
    for (size_t i = 0; i < walkedRoutines; ++i) {
        RunningRoutine& routine = *routines[i];
        if (routine.isOver || routine.until != until || routine.due > Clock::Frame()) continue;
        if (until == Until::Frames && routine.isLate != late) continue;
        if (routine.owner.IsAlive()) GoOn(routine);
        else StopRunning(routine);
    }
    walkedRoutines = 0;
    ForgetEndedRoutines();
}

RunningRoutine& AddRoutine(Component& owner, Routine routine) {
    if (spareRoutines.empty()) spareRoutines.push_back(std::make_unique<RunningRoutine>());
    RunningRoutine& added = *routines.emplace_back(std::move(spareRoutines.back()));
    spareRoutines.pop_back();
    added.number = ++startedRoutines;
    added.owner = &owner;
    added.stack.push_back(routine.Release());
    return added;
}

/// Runs the first stretch. None when that was all.
RoutineHandle Begin(RunningRoutine& started) {
    uint64_t number = started.number;
    GoOn(started);
    bool goesOn = !started.isOver;
    while (routines.size() > walkedRoutines && routines.back()->isOver && !routines.back()->isRunning) {
        Recycle(routines.back());
        routines.pop_back();
    }
    return goesOn ? RoutineHandle(number) : RoutineHandle();
}

}

void* RoutinePromise::operator new(size_t size) {
    size_t kind = (size + 63) / 64;
    if (kind >= spareMemory.size()) return ::operator new(size);
    if (spareMemory[kind].empty()) return ::operator new(kind * 64);
    void* memory = spareMemory[kind].back();
    spareMemory[kind].pop_back();
    return memory;
}

void RoutinePromise::operator delete(void* memory, size_t size) {
    size_t kind = (size + 63) / 64;
    if (kind < spareMemory.size()) spareMemory[kind].push_back(memory);
    else ::operator delete(memory);
}

void Due::Routines() { GoOnWhere(Until::Frames); }

void Due::LateRoutines() { GoOnWhere(Until::Frames, true); }

void Due::RoutinesBehindPhysics() { GoOnWhere(Until::PhysicsStep); }

void Due::RoutinesAtEndOfFrame() {
    lastEndOfFrame = Clock::Frame();  // a wait that begins from now on ends in the next frame
    GoOnWhere(Until::EndOfFrame);
}

void Routine::StartOn(Object& component) && { static_cast<Component&>(component).StartRoutine(std::move(*this)); }

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!IsAlive() || !Owner().IsActiveInHierarchy()) {
        Log::Warning("A routine was not started because its object is inactive", this);
        return {};
    }
    hasRoutines = true;
    return Begin(AddRoutine(*this, std::move(routine)));
}

void Component::StopRoutine(const RoutineHandle& handle) {
    auto found = std::ranges::lower_bound(routines, handle.number, {}, [](auto& routine) { return routine->number; });
    if (found != routines.end() && (*found)->number == handle.number) StopRunning(**found);
}

void Component::StopRoutines() {
    for (size_t i = 0; i < routines.size(); ++i)
        if (routines[i]->owner.Id() == Id() && !routines[i]->isTagged) StopRunning(*routines[i]);
}

void TaggedRoutines::Run(Component& owner, std::string_view tag, Routine routine, Phase phase) {
    if (!tag.empty()) Stop(owner, tag);
    if (!owner.IsAlive()) return;
    RunningRoutine& added = AddRoutine(owner, std::move(routine));
    added.isTagged = true;
    added.isLate = phase == Phase::Late;
    added.tag = tag;
    Begin(added);
}

void TaggedRoutines::Stop(const Component& owner, std::string_view tag) {
    for (size_t i = 0; i < routines.size(); ++i)
        if (routines[i]->isTagged && routines[i]->owner.Id() == owner.Id() && routines[i]->tag == tag)
            StopRunning(*routines[i]);
}

}
