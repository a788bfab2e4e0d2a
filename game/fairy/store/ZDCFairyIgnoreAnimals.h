#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Keeps whatever has the tag "Animals" out of the socket beside it.
class ZDCFairyIgnoreAnimals : public ZDBehaviour {
public:
    Ref<ZDSocket> socket;

protected:
    void Wake() override;

private:
    bool DraggableInterrogation(ZDDraggableObject* dho, Vec2 position);

    static void Describe(TypeBuilder<ZDCFairyIgnoreAnimals>& type);
    friend TypeAccess;
};
