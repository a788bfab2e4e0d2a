#include "engine/scene/tasks/Task.h"
#include <condition_variable>
#include <mutex>
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/scene/frame/Due.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Cancelled.h"
#include "engine/scene/tasks/MainThread.h"

namespace engine {

namespace {

struct WaitForTime {
    int64_t due;  // a frame
    TimeAwaiter* wait;
    std::coroutine_handle<> waiting;
};

std::mutex taskLock;
std::condition_variable taskEnded;

// Never freed: tasks may still wait when the process ends.
auto& waitsForTime = *new std::vector<WaitForTime>;            // in the order in which they began
auto& readyTasks = *new std::vector<std::coroutine_handle<>>;  // what they waited for has ended

void GoOnWhereReady() {
    for (size_t i = 0; i < readyTasks.size(); ++i) readyTasks[i].resume();
    readyTasks.clear();
}

}

TaskState::~TaskState() {
    if (error && !isErrorTaken && !isCancelled) Log::Exception(error);
}

bool TaskState::Claim() {
    std::lock_guard guard(taskLock);
    if (progress != Progress::Open) return false;
    progress = Progress::Claimed;
    return true;
}

void TaskState::Succeed() { End(); }

void TaskState::Fail(std::exception_ptr reason) {
    error = std::move(reason);
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        isCancelled = true;
    } catch (...) {
    }
    End();
}

void TaskState::End() {
    {
        std::lock_guard guard(taskLock);
        progress = Progress::Ended;
    }
    taskEnded.notify_all();
    if (MainThread::IsThis()) BeSeen();
    else MainThread::Post([self = shared_from_this()] { self->BeSeen(); });
}

void TaskState::BeSeen() {
    {
        std::lock_guard guard(taskLock);
        progress = Progress::Seen;
    }
    readyTasks.insert(readyTasks.end(), waiting.begin(), waiting.end());
    waiting.clear();
}

bool TaskState::IsDone() const {
    std::lock_guard guard(taskLock);
    return progress == Progress::Seen || (progress == Progress::Ended && !MainThread::IsThis());
}

bool TaskState::IsFaulted() const { return IsDone() && error && !isCancelled; }

bool TaskState::IsCancelled() const { return IsDone() && isCancelled; }

void TaskState::ThrowError() const {
    if (!IsDone()) throw std::logic_error("the task has no result yet");
    if (!error) return;
    isErrorTaken = true;
    std::rethrow_exception(error);
}

void TaskState::Wait() {
    {
        std::unique_lock guard(taskLock);
        taskEnded.wait(guard, [this] { return progress >= Progress::Ended; });
    }
    if (MainThread::IsThis()) BeSeen();
}

void TaskState::GoOnAfter(std::coroutine_handle<> handle) { waiting.push_back(handle); }

bool TimeAwaiter::await_ready() {
    wasCancelled = token && token->IsCancelled();
    return wasCancelled;
}

void TimeAwaiter::await_suspend(std::coroutine_handle<> waiting) {
    waitsForTime.push_back({Clock::Frame() + frames, this, waiting});
}

void TimeAwaiter::await_resume() const {
    if (wasCancelled) throw Cancelled();
}

void Due::Tasks() {
    MainThread::RunPosted();
    GoOnWhereReady();
    for (size_t i = 0, count = waitsForTime.size(); i < count; ++i) {
        auto [due, wait, waiting] = waitsForTime[i];
        if (due > Clock::Frame()) {  // an answer of the same frame wins over cancelling
            if (!wait->token || !wait->token->IsCancelled()) continue;
            wait->wasCancelled = true;
        }
        waitsForTime[i].wait = nullptr;
        waiting.resume();
        GoOnWhereReady();
    }
    std::erase_if(waitsForTime, [](const WaitForTime& wait) { return !wait.wait; });
}

}
