#include "engine/scene/tasks/Workers.h"
#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>
#include "engine/core/Clock.h"

namespace engine {

namespace {

struct WorkerJob {
    std::function<void()> run;
    Workers::JobPlace place;
};

thread_local Workers::JobPlace currentJob;

/// Its end is the end of the process: what was handed out is finished, so that no file stays half written.
class WorkerPool {
public:
    ~WorkerPool() {
        {
            std::lock_guard guard(lock);
            isEnding = true;
        }
        changed.notify_all();
        for (std::thread& thread : threads) thread.join();
    }

    void Add(WorkerJob job) {
        {
            std::lock_guard guard(lock);
            if (!job.place.number) job.place = {Clock::Frame(), ++handedOut};
            ++unfinished;
            waiting.push_back(std::move(job));
            if (std::ssize(threads) < Workers::Most()) threads.emplace_back([this] { Work(); });
        }
        changed.notify_all();
    }

    void Finish() {
        std::unique_lock guard(lock);
        changed.wait(guard, [this] { return !unfinished; });
    }

private:
    void Work() {
        std::unique_lock guard(lock);
        while (true) {
            changed.wait(guard, [&] { return isEnding || !waiting.empty(); });
            if (waiting.empty()) return;
            WorkerJob job = std::move(waiting.front());
            waiting.pop_front();
            guard.unlock();
            currentJob = job.place;
            job.run();
            job.run = nullptr;  // its destructors are part of it
            guard.lock();
            --unfinished;
            changed.notify_all();
        }
    }

    std::mutex lock;
    std::condition_variable changed;
    std::deque<WorkerJob> waiting;
    int unfinished = 0;
    std::vector<std::thread> threads;
    uint64_t handedOut = 0;
    bool isEnding = false;
};

WorkerPool& Pool() {
    static WorkerPool pool;
    return pool;
}

}

Workers::JobPlace Workers::CurrentJob() { return currentJob; }

int Workers::Most() { return std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 2, 4); }

void Workers::Run(std::function<void()> job) { Pool().Add({std::move(job), currentJob}); }

void Workers::Finish() { Pool().Finish(); }

}
