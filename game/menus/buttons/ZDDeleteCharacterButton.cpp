#include "game/menus/buttons/ZDDeleteCharacterButton.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/shelf/BottomMenu.h"

void ZDDeleteCharacterButton::PointerClick(const PointerEvent&) {
    auto menu = BottomMenu::Instance();
    std::string group(BottomMenu::DeleteGroup);
    if (!menu->IsVisible()) {
        menu->SetActiveMenuGroup(group);
        menu->ShowMenu();
    } else if (menu->GetActiveGroup() != group || menu->isSwapping) {
        menu->SwapGroups(group);
    }
}

void ZDDeleteCharacterButton::Describe(TypeBuilder<ZDDeleteCharacterButton>& type) {
    type.Name("Game", "Zandrel.Core.ZDDeleteCharacterButton");
    type.Base<Component, IPointerClick>();
}
template struct Registered<ZDDeleteCharacterButton>;
