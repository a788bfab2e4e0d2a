#pragma once
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;

/// For a socket that takes all sorts of things: wherever their pivot is, they stand at the height of its origin.
/// Dolls have a tag that says where their feet are, and are left where that puts them.
class StandOnSocketFloor : public ZDResponse {
protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    static void Describe(TypeBuilder<StandOnSocketFloor>& type);
    friend TypeAccess;
};
