#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;

/// Shifts the layers of the start room's background as the device is tilted. The effect is retired: a scene may
/// still carry the component, which removes itself as it wakes.
class ZDParalax : public ZDBehaviour {
public:
    static constexpr float distance = 0.2f;  // by which each layer moves further than the one before, at full tilt
    static constexpr float speed = 14;

    std::vector<Ref<SceneObject>> layers;
    float acceleration = 0;  // the smoothed tilt, from -1 to 1
    bool update = true;

    void RoomChanged(RoomInformations* room);

protected:
    void Wake() override;
    void Update() override;

private:
    static void Describe(TypeBuilder<ZDParalax>& type);
    friend TypeAccess;
};
