#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A record. It only tells whoever plays it which clip it stands for.
class ZDEDisc : public ZDBehaviour {
public:
    int clipIndex = 0;

private:
    static void Describe(TypeBuilder<ZDEDisc>& type);
    friend TypeAccess;
};
