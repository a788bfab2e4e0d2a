#pragma once
#include "game/core/Engine.h"

class ZDSocket;

/// A plate, as piles and the racks see it that clear plates. List it in `type.Base<...>`, or look-ups do not find it.
struct IDish {
    virtual Ref<ZDSocket> FoodSocket() = 0;
    virtual bool IsServed() = 0;  // something would be covered by another plate

protected:
    ~IDish() = default;
};
