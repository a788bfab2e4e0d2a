#include "game/menus/flying/UISetPath.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"

void UISetPath::Start() { StartRoutine(YPlaceMarker()); }

Routine UISetPath::YPlaceMarker() {
    co_await NextFrame();
    _endPoz->SetWorldPosition(diamondBar->WorldPosition());
}

void UISetPath::Describe(TypeBuilder<UISetPath>& type) {
    type.Name("Game", "UISetPath");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_endPoz", &UISetPath::_endPoz);
    type.Field("diamondBar", &UISetPath::diamondBar);
}
template struct Registered<UISetPath>;
