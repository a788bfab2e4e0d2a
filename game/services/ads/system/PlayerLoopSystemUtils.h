#pragma once
#include <functional>
#include "engine/scene/frame/FrameStep.h"
#include "game/core/Engine.h"

namespace PlayerLoopSystemUtils {
using Filter = std::function<bool(const std::string& stepName)>;

/// Takes the unwanted steps out of the tree. A group that loses all its steps is judged by its own name.
void Cleanup(FrameStep& loop, const Filter& shouldKeep);
bool ShouldRemove(const FrameStep& loop, const Filter& shouldKeep);
}
