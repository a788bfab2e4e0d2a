#pragma once
#include "game/core/Engine.h"

class ZDSocket;

/// A plate, as a rack sees it that clears plates. List it in `type.Base<...>`, or look-ups do not find it.
struct IDish {
    virtual Ref<ZDSocket> FoodSocket() = 0;

protected:
    ~IDish() = default;
};
