#pragma once
#include <cstdint>
#include <functional>

namespace engine {

/// A few threads beside the game. Game code reaches them by `OnWorker`.
namespace Workers {
/// When a job was handed out. Jobs that a job hands out count as part of it.
struct JobPlace {
    int64_t frame = -1;
    uint64_t number = 0;  // 0: no job
};
JobPlace CurrentJob();  // of this thread

int Most();  // how many there may be: two or more
void Run(std::function<void()> job);
void Finish();  // waits for all of them
}

}
