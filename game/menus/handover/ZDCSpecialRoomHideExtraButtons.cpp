#include "game/menus/handover/ZDCSpecialRoomHideExtraButtons.h"
#include "engine/core/TypeBuilder.h"

void ZDCSpecialRoomHideExtraButtons::Start() {
    for (const Ref<SceneObject>& button : _extraButtons)
        if (button) button->SetActive(false);
}

void ZDCSpecialRoomHideExtraButtons::Describe(TypeBuilder<ZDCSpecialRoomHideExtraButtons>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCSpecialRoomHideExtraButtons");
    type.Base<ZDBehaviour>();
    type.Field("_extraButtons", &ZDCSpecialRoomHideExtraButtons::_extraButtons);
}
template struct Registered<ZDCSpecialRoomHideExtraButtons>;
