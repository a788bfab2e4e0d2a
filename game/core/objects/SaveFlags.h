#pragma once
#include "engine/core/Object.h"
#include "game/core/Engine.h"

/// For the `hideFlags` of what exists only while the game runs: previews, voices, foam. Saves pass it over, with
/// everything below it.
constexpr int NotSavedFlags = 4 + 16 + 32;

inline bool IsSaved(const Object& object) { return (object.hideFlags & NotSavedFlags) != NotSavedFlags; }
