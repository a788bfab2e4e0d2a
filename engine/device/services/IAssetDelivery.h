#pragma once
#include <string>
#include "engine/scene/tasks/Task.h"

namespace engine {

/// Large content that the store delivers apart from the app.
struct IAssetDelivery {
    virtual ~IAssetDelivery() = default;
    virtual Task<std::string> Request(std::string name) = 0;  // the file's path; empty when it failed
};

}
