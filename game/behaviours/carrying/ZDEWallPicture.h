#pragma once
#include <vector>
#include "engine/physics/fwd.h"
#include "game/core/objects/ZDInteractive.h"

/// A picture to hang on a wall: nothing can bump into it while it is dragged.
class ZDEWallPicture : public ZDInteractive {
public:
    std::vector<Ref<Collider>> limits;  // only stored: a picture may go anywhere
    float limitIncrement = 0;           // only stored

    bool IsBetweenLimits() const { return true; }

protected:
    void OnPointerDrag(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDEWallPicture>& type);
    friend TypeAccess;
};
