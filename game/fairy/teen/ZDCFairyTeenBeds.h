#pragma once
#include "game/fairy/bedroom/BlanketBed.h"

/// A teenager's bed, which is too small for adults.
class ZDCFairyTeenBeds : public BlanketBed {
protected:
    void Wake() override;

private:
    bool Socket_DraggableIgnoreInterogations(ZDDraggableObject* dho, Vec2 position);

    static void Describe(TypeBuilder<ZDCFairyTeenBeds>& type);
    friend TypeAccess;
};
