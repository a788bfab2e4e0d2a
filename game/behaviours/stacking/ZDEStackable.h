#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

/// What a draggable knows of the pile of its like that lies on it.
class ZDEStackable : public ZDInteractive {
public:
    bool canStack = true;
    int stackLimit = -1;  // the bottom included; negative: any number
    float stackHeightOffset = 0.3f;
    std::vector<Ref<ZDEStackable>> stack;  // from the bottom up, without itself

private:
    static void Describe(TypeBuilder<ZDEStackable>& type);
    friend TypeAccess;
};
