#pragma once
#include <cstdint>

/// Flags: what a hat or a wig does to the hair under it. Without any, it acts as `HideMainHair`.
enum class HairEffect : uint8_t {
    HideMainHair = 2,  // short hair, and what hangs behind the head
    HideAllHair = 4,   // short hair alone
    HideNothing = 8
};

constexpr bool Has(HairEffect effect, HairEffect flag) {
    return static_cast<uint8_t>(effect) & static_cast<uint8_t>(flag);
}
