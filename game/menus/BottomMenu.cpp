#include "game/menus/BottomMenu.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

bool BottomMenu::ContainsObjectSlowCheck(const SceneObject& object) const {
    for (const Transform* place = &object.Place(); place; place = place->Parent())
        if (place == &Place()) return true;
    return false;
}

void BottomMenu::Describe(TypeBuilder<BottomMenu>& type) {
    type.Name("Game", "Zandrel.Core.BottomMenu");
    type.Base<ZDBehaviour>();
    type.Field("isVisible", &BottomMenu::isVisible);
}
template struct Registered<BottomMenu>;
