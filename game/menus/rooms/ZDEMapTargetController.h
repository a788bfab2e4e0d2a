#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDEMapManager;

/// A place on a map that hangs in a room: a press asks the map for the route there.
class ZDEMapTargetController : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDEMapManager> mapManager;
    Ref<ZDClickableObject> clickable;

    void Pressed(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDEMapTargetController>& type);
    friend TypeAccess;
};
