#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// The crumbs of a bite, made from the pool manager's `foodParticle`.
class ZDEFoodParticle : public ZDBehaviour {
public:
    static void ShowFoodParticle(Vec3 position, int sortingLayerID, int sortingOrder, const Color& color);

private:
    static void Describe(TypeBuilder<ZDEFoodParticle>& type);
    friend TypeAccess;
};
