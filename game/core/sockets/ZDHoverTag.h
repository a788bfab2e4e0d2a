#pragma once
#include "game/core/sockets/SensitiveType.h"

/// A type of hover region that a draggable reacts to.
struct ZDHoverTag {
    SensitiveType hoverTag;

    static void Describe(TypeBuilder<ZDHoverTag>& type);
};
