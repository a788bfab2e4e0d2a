#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Platforms at different heights behind one large socket. The one at the height of a held doll's feet lights up, and
/// catches the doll when it is let go. A platform's light is the sprite on its own object.
class ZDCVillageJumpingGame : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void HandleHoldOverMe(Object* sender, ZDDraggableObject* doll, Vec2 position);
    void HandleExitOverMe(Object* sender, ZDDraggableObject* doll, Vec2 position);
    void HandleReceivedObject(Object* sender, ZDDraggableObject* doll);
    Routine DisableAllSr();
    void LightPlatforms();

    static void Describe(TypeBuilder<ZDCVillageJumpingGame>& type);
    friend TypeAccess;
};
