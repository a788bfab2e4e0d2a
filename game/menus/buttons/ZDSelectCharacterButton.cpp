#include "game/menus/buttons/ZDSelectCharacterButton.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/menus/buttons/ZDButtonListPopup.h"

static const ContentName<ZDSelectCharacterButton> ClickSound("ButtonClick", GameName::GiftSound);

void ZDSelectCharacterButton::Wake() {
    if (auto cameras = ZDCameraManager::Instance())
        cameras->onRoomChanged.Add(this, &ZDSelectCharacterButton::RoomChanged);
}

bool ZDSelectCharacterButton::Exists() const {
    return BottomMenu::Instance()->GetMenuData().contains(
        ZDECharacterController::GetGroupString(characterType, characterGender));
}

void ZDSelectCharacterButton::RoomChanged(RoomInformations*) { Owner().SetActive(Exists()); }

void ZDSelectCharacterButton::PointerClick(const PointerEvent&) {
    if (ZDGeneralGameManager::Instance()->IsStartRoom(ZDCameraManager::Instance()->CurrentRoom())) return;
    std::vector<Ref<ZDButtonListPopup>> lists;
    Owner().AllAbove(lists);
    for (const Ref<ZDButtonListPopup>& list : lists) list->ChildPressed();
    ZDSoundManager::Instance()->PlayGiftSound(ClickSound);

    auto menu = BottomMenu::Instance();
    const std::string& group = ZDECharacterController::GetGroupString(characterType, characterGender);
    if (!menu->IsVisible()) {
        menu->SetActiveMenuGroup(group);
        menu->ShowMenu();
    } else if (menu->GetActiveGroup() == group && !menu->isSwapping) {
        menu->HideMenu(false);
    } else {
        menu->SwapGroups(group);
    }
}

void ZDSelectCharacterButton::Describe(TypeBuilder<ZDSelectCharacterButton>& type) {
    type.Name("Game", "Zandrel.Core.ZDSelectCharacterButton");
    type.Base<Component, IPointerClick>();
    type.Field("characterType", &ZDSelectCharacterButton::characterType);
    type.Field("characterGender", &ZDSelectCharacterButton::characterGender);
}
template struct Registered<ZDSelectCharacterButton>;
