#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class BannerDisplay;
struct RoomInformations;

/// Keeps a dark strip of the banner's height across the top of the screen, in all rooms that may have a banner.
class BorderController : public Component {
public:
    Ref<SceneObject> blackBorder;  // with a `LayoutElement`

    void SetSize(BannerDisplay* display);
    void Instance_onRoomChanged(RoomInformations* room);

protected:
    void Wake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Start() override;
    void OnFocus(bool focused) override;

private:
    Ref<Canvas> _scaler;
    Ref<BannerDisplay> _bannerDisplay;
    std::vector<std::string> _ignoredRooms{"MainMenu", "GPS"};
    Ref<LayoutElement> _blackBorderLayoutElement;

    void FollowCurrentRoom();
    Routine YStart();

    static void Describe(TypeBuilder<BorderController>& type);
    friend TypeAccess;
};
