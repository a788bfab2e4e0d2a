#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// While it is active, the room's tune gives way near it, so that a tape or a film is not heard over other music.
class RoomTuneDucker : public Component {
public:
    float silentWithin = 9, fullFrom = 15;  // distances of the camera

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void LateUpdate() override { SetTuneVolume(); }

private:
    static std::vector<Ref<RoomTuneDucker>> active;

    static void SetTuneVolume();

    static void Describe(TypeBuilder<RoomTuneDucker>& type);
    friend TypeAccess;
};
