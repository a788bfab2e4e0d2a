#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A branch with toys on strings, each a hinged body below this object. A tap pushes them all, every one by lot.
class ZDCWizardBranchHangingToys : public ZDBehaviour {
protected:
    void Start() override;

private:
    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardBranchHangingToys>& type);
    friend TypeAccess;
};
