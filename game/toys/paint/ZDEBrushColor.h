#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

/// The paint in a pot, for a `ZDEBrush`. It stands on the pot's socket.
class ZDEBrushColor : public ZDBehaviour {
public:
    Color brushColor;

private:
    static void Describe(TypeBuilder<ZDEBrushColor>& type);
    friend TypeAccess;
};
