#pragma once
#include <cstdint>
#include "game/core/Engine.h"

/// The kinds of cutlery. Food, bowls and plates list those that may take from them.
enum class CulteryType : int32_t {
    SPOON,
    FORK,
    KNIFE,
    BIGSPOON,
    BIGFORK,
    BIGKNIFE,
    SMALLSPOON,
    SMALLFORK,
    SMALLKNIFE,
    SLICER
};
void Describe(TypeBuilder<CulteryType>& type);
