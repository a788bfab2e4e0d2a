#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEMapBalloonController;

/// A map that hangs in a room, with a marker and targets below it. Nobody travels by it: a route is only logged.
class ZDEMapManager : public ZDBehaviour {
public:
    void MakeRoute(Vec2 target);

protected:
    void Start() override;

private:
    Ref<ZDEMapBalloonController> balloon;

    static void Describe(TypeBuilder<ZDEMapManager>& type);
    friend TypeAccess;
};
