#pragma once
#include <map>
#include <string>
#include "engine/device/Bytes.h"
#include "game/core/Engine.h"

/// What a save slot holds: a few small blocks, by key.
using SlotBlocks = std::map<std::string, Bytes>;
