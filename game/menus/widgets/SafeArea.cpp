#include "game/menus/widgets/SafeArea.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

void SafeArea::Wake() {
    _panel = Owner().Get<UIRectangle>();
    Refresh();
}

void SafeArea::Update() {
    _timer += Clock::FrameTime;
    if (_timer <= 0.5f) return;
    _timer = 0;
    Refresh();
}

void SafeArea::Refresh() {
    Rect area = Device::Current().safeArea;
    if (std::exchange(_lastSafeArea, area) == area) return;
    Vec2 screen = Device::Current().screen;
    _panel->SetAnchorMin({UseLeft ? area.x / screen.x : 0, UseBottom ? area.y / screen.y : 0});
    _panel->SetAnchorMax({UseRight ? area.Right() / screen.x : 1, UseTop ? area.Top() / screen.y : 1});
}

void SafeArea::Describe(TypeBuilder<SafeArea>& type) {
    type.Name("Game", "SafeArea");
    type.Base<Component>();
    type.Requires<UIRectangle>();
    type.Field("UseTop", &SafeArea::UseTop);
    type.Field("UseBottom", &SafeArea::UseBottom);
    type.Field("UseLeft", &SafeArea::UseLeft);
    type.Field("UseRight", &SafeArea::UseRight);
}
template struct Registered<SafeArea>;
