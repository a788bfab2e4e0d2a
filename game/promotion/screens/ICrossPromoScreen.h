#pragma once
#include "game/promotion/events/PromotionServices.h"

/// A page over the whole game. It is there from `Show` until its object is destroyed.
struct ICrossPromoScreen : PromotionServices {
    virtual void Show() = 0;

protected:
    ~ICrossPromoScreen() = default;
};
