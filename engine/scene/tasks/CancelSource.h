#pragma once
#include "engine/scene/tasks/CancelToken.h"

namespace engine {

/// Tells everybody with one of its tokens that the work is no longer wanted. That stops no work by itself;
/// it ends their waits. Dropping the source cancels nothing.
class CancelSource {
public:
    CancelSource();
    explicit CancelSource(const CancelToken& followed);  // is cancelled with it

    CancelToken Token() const { return CancelToken(state); }
    void Cancel();

private:
    std::shared_ptr<CancelToken::State> state;
};

}
