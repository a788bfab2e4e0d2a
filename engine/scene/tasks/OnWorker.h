#pragma once
#include "engine/core/Random.h"
#include "engine/scene/tasks/TaskSource.h"
#include "engine/scene/tasks/Workers.h"

namespace engine {

/// Runs a job beside the game. It gets copies and touches no object, event or `Ref`. It must have a name:
/// g++ 12 destroys a lambda twice that is written inside the `co_await` expression.
template <class F> Task<std::invoke_result_t<F&>> OnWorker(F& job) {
    using T = std::invoke_result_t<F&>;
    TaskSource<T> source;
    auto seed = static_cast<uint32_t>(Chance().Between(0, INT32_MAX));
    Workers::Run([job, source, seed]() mutable {
        SeedChance(seed);
        try {
            if constexpr (std::is_void_v<T>) job(), source.Succeed();
            else source.Succeed(job());
        } catch (...) {
            source.Fail(std::current_exception());
        }
    });
    return source.GetTask();
}

}
