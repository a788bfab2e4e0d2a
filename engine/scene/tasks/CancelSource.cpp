#include "engine/scene/tasks/CancelSource.h"
#include <atomic>

namespace engine {

struct CancelToken::State {
    std::atomic<bool> isCancelled = false;  // jobs on workers may ask
    std::shared_ptr<const State> followed;
};

bool CancelToken::IsCancelled() const {
    for (const State* asked = state.get(); asked; asked = asked->followed.get())
        if (asked->isCancelled) return true;
    return false;
}

CancelSource::CancelSource() : state(std::make_shared<CancelToken::State>()) {}

CancelSource::CancelSource(const CancelToken& followed) : CancelSource() { state->followed = followed.state; }

void CancelSource::Cancel() { state->isCancelled = true; }

}
