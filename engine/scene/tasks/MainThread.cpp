#include "engine/scene/tasks/MainThread.h"
#include <algorithm>
#include <mutex>
#include <thread>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/tasks/Workers.h"

namespace engine {

namespace {

struct PostedAction {
    std::function<void()> run;
    Workers::JobPlace from;
};

const std::thread::id mainThread = std::this_thread::get_id();
std::mutex postedLock;
std::vector<PostedAction> postedActions;

}

bool MainThread::IsThis() { return std::this_thread::get_id() == mainThread; }

void MainThread::Post(std::function<void()> action) {
    std::lock_guard guard(postedLock);
    postedActions.push_back({std::move(action), Workers::CurrentJob()});
}

bool MainThread::HasPosted() {
    std::lock_guard guard(postedLock);
    return !postedActions.empty();
}

void MainThread::RunPosted() {
    static std::vector<PostedAction> running;
    {
        // What comes from a job waits for the frame after the one that handed it out, and comes in the order
        // of the jobs: then it does not matter how fast the workers are.
        std::lock_guard guard(postedLock);
        auto later = std::ranges::stable_partition(
            postedActions, [](const PostedAction& action) { return action.from.frame < Clock::Frame(); });
        running.assign(std::move_iterator(postedActions.begin()), std::move_iterator(later.begin()));
        postedActions.erase(postedActions.begin(), later.begin());
    }
    std::ranges::stable_sort(running, {}, [](const PostedAction& action) { return action.from.number; });
    for (PostedAction& action : running) Log::Try(action.run);
    running.clear();
}

}
