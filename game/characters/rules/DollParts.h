#pragma once
#include <cstdint>
#include <functional>
#include "engine/core/TypeBuilder.h"

class ZDECharacterController;
class ZDSocket;

/// The parts of a doll that a seat or a worn thing can hide. Each of the two has an enumeration `HideTag` of its own
/// in files; they agree in these flags, and give the next one a meaning of their own.
namespace DollParts {

enum Flag : int32_t { Gloves = 1, Hair = 2, Wig = 4, Hat = 8, Items = 16, Accessory = 32, Glasses = 64, Mask = 128 };

/// Shows or tucks away the hair, and calls `showHide` for each socket that the flags name and the doll has.
void Show(ZDECharacterController& doll, int32_t flags, bool show, const std::function<void(ZDSocket&)>& showHide);

template <class HideTag> void DescribeFlags(engine::TypeBuilder<HideTag>& type) {
    int32_t flag = Gloves;
    for (const char* name : {"CharacterGloves", "CharacterHair", "CharacterWig", "CharacterHat", "CharacterItems",
                             "CharacterAccessory", "CharacterGlasses", "CharacterMask"}) {
        type.Choice(name, static_cast<HideTag>(flag));
        flag *= 2;
    }
}

}
