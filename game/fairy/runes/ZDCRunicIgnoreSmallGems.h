#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Lets only what has the tag "MagicRunes" into the socket beside it.
class ZDCRunicIgnoreSmallGems : public ZDBehaviour {
public:
    Ref<ZDSocket> socket;

protected:
    void Wake() override;

private:
    bool DraggableInterrogation(ZDDraggableObject* dho, Vec2 position);

    static void Describe(TypeBuilder<ZDCRunicIgnoreSmallGems>& type);
    friend TypeAccess;
};
