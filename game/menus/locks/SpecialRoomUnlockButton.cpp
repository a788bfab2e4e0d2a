#include "game/menus/locks/SpecialRoomUnlockButton.h"
#include "engine/core/TypeBuilder.h"

void SpecialRoomUnlockButton::Describe(TypeBuilder<SpecialRoomUnlockButton>& type) {
    type.Name("Game", "SpecialRoomUnlockButton");
    type.Base<BaseUnlockAds>();
}
template struct Registered<SpecialRoomUnlockButton>;
