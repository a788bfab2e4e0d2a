#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// What a hidden pet does when it peeps out. It sits on the pet's sprite parent.
class ZDCFairyMiniGameBaseAnimations : public ZDBehaviour {
public:
    virtual void PlayAnimation() {}

private:
    static void Describe(TypeBuilder<ZDCFairyMiniGameBaseAnimations>& type);
    friend TypeAccess;
};
