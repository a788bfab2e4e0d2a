#pragma once
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;
class ZDClickableObject;
class ZDRoomNavigator;

/// The button that leads into the flying game. After a tap it is deaf until the player has been back for two seconds.
/// Its navigator belongs on a child without a collider, or that would answer the tap by itself.
class ZDCGoToMiniGame : public ZDBehaviour {
protected:
    void Start() override;
    void OnDisabled() override;

private:
    Ref<ZDClickableObject> clickable;
    Ref<ZDRoomNavigator> rn;
    bool isArmed = true;
    bool isLeaving = false;  // from the tap until the room changes

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleAfterLoad();
    void HandleRoomChanged(RoomInformations* room);
    Routine GoToMiniGame();
    Routine ReEnableCollider();

    static void Describe(TypeBuilder<ZDCGoToMiniGame>& type);
    friend TypeAccess;
};
