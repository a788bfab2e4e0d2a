#pragma once
#include <string_view>
#include "engine/scene/fwd.h"

namespace engine {

/// Routines that go by a tag instead of a handle: `TaggedRoutines::Run(*this, "pour", YPour())`. A tag counts
/// within its owner, so two bottles never stop each other. They go on while the owner's object is inactive,
/// are spared by `StopRoutines`, and end when the owner is destroyed.
namespace TaggedRoutines {
enum class Phase { Update, Late };  // where waits for time end: with other routines, or behind the late steps

/// Stops what runs under the same tag, then runs the first stretch. An empty tag replaces nothing.
void Run(Component& owner, std::string_view tag, Routine routine, Phase phase = Phase::Update);
void Stop(const Component& owner, std::string_view tag);
}

}
