#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;
class RuntimeResourceBase;
class ZDRoom;

/// Fills the room's slots when the player comes and empties them when he leaves.
class RoomRuntimeResourceLoader : public ZDBehaviour {
public:
    Ref<ZDRoom> Room;

    void RoomChanged(RoomInformations* room);

protected:
    void Start() override;

private:
    std::vector<Ref<RuntimeResourceBase>> _resources;

    static void Describe(TypeBuilder<RoomRuntimeResourceLoader>& type);
    friend TypeAccess;
};
