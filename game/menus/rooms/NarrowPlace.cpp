#include "game/menus/rooms/NarrowPlace.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"

void NarrowPlace::Start() {
    widePosition = LocalPosition();
    wideScale = Scale();
}

void NarrowPlace::Update() {
    const Vec2 screen = Device::Current().screen;
    if (isNarrow == (screen.x < screen.y * narrow)) return;
    isNarrow = !isNarrow;
    SetLocalPosition(isNarrow ? position : widePosition);
    SetScale(isNarrow ? Vec2{scale, scale} : wideScale);
}

void NarrowPlace::Describe(TypeBuilder<NarrowPlace>& type) {
    type.Name("Game", "NarrowPlace");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("position", &NarrowPlace::position);
    type.Field("scale", &NarrowPlace::scale);
}
template struct Registered<NarrowPlace>;
