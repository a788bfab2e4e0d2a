#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class BannerDisplay;
struct RoomInformations;
class ZDCameraBounds;

/// While enabled, takes the banner's height off the top of the camera's bounds: nothing can be carried behind it.
class CameraBoundsAdjuster : public Component {
public:
    void SetSize();
    void SetCameraBounds(int heightInPixels);
    void Instance_onRoomChanged(RoomInformations* room);

protected:
    void Wake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Start() override;

private:
    Ref<Camera> _camera;
    Ref<ZDCameraBounds> _cameraBounds;
    Ref<BannerDisplay> _bannerDisplay;

    Routine YStart();

    static void Describe(TypeBuilder<CameraBoundsAdjuster>& type);
    friend TypeAccess;
};
