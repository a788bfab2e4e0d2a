#pragma once
#include "game/menus/locks/UnlockButtonHiddenObject.h"

/// Hides a thing that appears where the designer put it, not in the middle of the view.
class UnlockButtonHiddenGiftObject : public UnlockButtonHiddenObject {
public:
    Vec3 originalPosition{};

protected:
    void Start() override;
    Vec3 PlaceToAppear(const EdgeCollider&) const override { return originalPosition; }

private:
    static void Describe(TypeBuilder<UnlockButtonHiddenGiftObject>& type);
    friend TypeAccess;
};
