#include "game/saving/slots/local/SlotBlocks.h"
#include <span>

Bytes SaveSystem::ToBytes(std::string_view text) {
    auto bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

std::string SaveSystem::ToText(const Bytes& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}
