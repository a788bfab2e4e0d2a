#pragma once
#include "game/core/Engine.h"

/// Marks what a ZDResponse can listen to: sockets.
struct IResponse {
    virtual ~IResponse() = default;
};
