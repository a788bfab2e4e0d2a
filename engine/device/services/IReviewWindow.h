#pragma once
#include <string>
#include "engine/scene/tasks/Task.h"

namespace engine {

/// The store's own window that asks for a rating. Whether it really appears is up to the store.
struct IReviewWindow {
    virtual ~IReviewWindow() = default;
    virtual Task<std::string> Request() = 0;      // what `Launch` wants; may be empty
    virtual Task<> Launch(std::string info) = 0;  // done when the window is gone
};

}
