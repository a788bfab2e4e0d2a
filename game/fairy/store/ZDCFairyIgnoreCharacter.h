#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Keeps dolls out of the socket beside it, for good: the veto outlives this component.
class ZDCFairyIgnoreCharacter : public ZDBehaviour {
public:
    Ref<ZDSocket> socket;

protected:
    void Wake() override;

private:
    static bool DraggableInterrogation(ZDDraggableObject* dho, Vec2 position);

    static void Describe(TypeBuilder<ZDCFairyIgnoreCharacter>& type);
    friend TypeAccess;
};
