#pragma once
#include <map>
#include <string>
#include <string_view>
#include "engine/device/Bytes.h"
#include "game/core/Engine.h"

/// What a save slot holds: a few small blocks, by key.
using SlotBlocks = std::map<std::string, Bytes>;

namespace SaveSystem {
Bytes ToBytes(std::string_view text);
std::string ToText(const Bytes& bytes);
}
