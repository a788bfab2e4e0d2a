#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Keeps whatever has the tag "MagicRunes" out of the socket beside it.
class ZDCGemCraftIgnoreRunes : public ZDBehaviour {
public:
    Ref<ZDSocket> socket;

protected:
    void Wake() override;

private:
    bool DraggableInterrogation(ZDDraggableObject* dho, Vec2 position);

    static void Describe(TypeBuilder<ZDCGemCraftIgnoreRunes>& type);
    friend TypeAccess;
};
