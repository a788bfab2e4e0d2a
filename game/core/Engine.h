#pragma once
#include <cstdint>
#include "engine/animation/fwd.h"
#include "engine/audio/fwd.h"
#include "engine/core/fwd.h"
#include "engine/device/fwd.h"
#include "engine/film/fwd.h"
#include "engine/physics/fwd.h"
#include "engine/render/fwd.h"
#include "engine/scene/fwd.h"
#include "engine/ui/fwd.h"

// Game code names the engine's classes plainly. Where a member has the name of an engine class
// (`Physics()`, `SortingGroup()`), that class is written `engine::Physics` inside.
using namespace engine;
