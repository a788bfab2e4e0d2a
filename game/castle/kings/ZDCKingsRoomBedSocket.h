#pragma once
#include <vector>
#include "game/core/sockets/ZDResponse.h"

/// A bed that looks different while somebody lies in it. It looks empty as soon as anybody leaves, so a double bed
/// takes a socket for each side.
class ZDCKingsRoomBedSocket : public ZDResponse {
public:
    std::vector<Ref<SceneObject>> emptyObj, fullObj;

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    void ShowFull(bool isFull);

    static void Describe(TypeBuilder<ZDCKingsRoomBedSocket>& type);
    friend TypeAccess;
};
