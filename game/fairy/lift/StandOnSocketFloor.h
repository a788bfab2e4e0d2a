#pragma once
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;

/// For a socket that takes all sorts of things by their tag for a hand: whatever that tag's offset, they stand at the
/// height of the socket's origin. What has a tag for the socket itself is left where that puts it.
class StandOnSocketFloor : public ZDResponse {
protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    static void Describe(TypeBuilder<StandOnSocketFloor>& type);
    friend TypeAccess;
};
