#pragma once
#include "game/core/Engine.h"

/// The number of an object, as behaviours save it.
class ZDIdentifierHolder {
public:
    int32_t ObjectID = 0;

    static void Describe(TypeBuilder<ZDIdentifierHolder>& type);
};
