#pragma once
#include "engine/scene/tasks/Cancelled.h"
#include "engine/scene/tasks/Task.h"

namespace engine {

/// Makes a task out of an answer that comes by callback, on any thread. Only the first answer counts: the
/// others return false. Copies stand for the same task.
template <class T> class TaskSource {
public:
    Task<T> GetTask() const { return Task<T>(state); }

    /// With the result, or with nothing when there is none.
    bool Succeed(typename TaskResult<T>::Value value = {}) {
        if (!state->Claim()) return false;
        state->value.emplace(std::move(value));
        state->Succeed();
        return true;
    }
    bool Fail(std::exception_ptr error) {
        if (!state->Claim()) return false;
        state->Fail(std::move(error));
        return true;
    }
    bool Cancel() { return Fail(std::make_exception_ptr(Cancelled())); }

private:
    std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
};

}
