#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

/// Tells a laboratory stand the colour of what is in the flask.
class ZDEFlask : public ZDBehaviour {
public:
    Color particleColour;

private:
    static void Describe(TypeBuilder<ZDEFlask>& type);
    friend TypeAccess;
};
