#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A draw order that designers note on a popup. Nothing reads it.
class ZDOverrideOrder : public ZDBehaviour {
public:
    int order = 0;

private:
    static void Describe(TypeBuilder<ZDOverrideOrder>& type);
    friend TypeAccess;
};
