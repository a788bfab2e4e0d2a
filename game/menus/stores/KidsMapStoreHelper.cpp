#include "game/menus/stores/KidsMapStoreHelper.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/kit/Objects.h"

void KidsMapStoreHelper::UpdateMap() {
    if (!roomName.empty()) return;
    bool isOpen = Identifier() == Device::Current().app || IsInstalled();
    gameButton->interactable = isOpen;
    if (titleImage) titleImage->sprite = isOpen ? bannerActivatedSprite : bannerDeactivatedSprite;
    if (Ref<Label> label = comingSoon ? comingSoon->Get<Label>() : nullptr) label->text = isOpen ? gameName : "";
    if (gameButtonImage) gameButtonImage->sprite = isOpen ? enabledIcon : disabledIcon;
    Kit::Show(mapPart, isOpen);
}

void KidsMapStoreHelper::Describe(TypeBuilder<KidsMapStoreHelper>& type) {
    using Self = KidsMapStoreHelper;
    type.Name("Game", "KidsMapStoreHelper");
    type.Base<MapStoreHelper>();
    type.Field("comingSoon", &Self::comingSoon);
    type.Field("mapPart", &Self::mapPart);
    type.Field("gameButton", &Self::gameButton);
    type.Field("gameButtonImage", &Self::gameButtonImage);
    type.Field("titleImage", &Self::titleImage);
    type.Field("gameName", &Self::gameName);
    type.Field("roomName", &Self::roomName);
    type.Field("bannerActivatedSprite", &Self::bannerActivatedSprite);
    type.Field("enabledIcon", &Self::enabledIcon);
    type.Field("bannerDeactivatedSprite", &Self::bannerDeactivatedSprite);
    type.Field("disabledIcon", &Self::disabledIcon);
}
template struct Registered<KidsMapStoreHelper>;
