#include "game/castle/dungeon/ZDCStairsRoomChangeButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

void ZDCStairsRoomChangeButton::Start() {
    Kit::OnTap(this, &ZDCStairsRoomChangeButton::ChangeButtonClick_OnPointerDown);
}

void ZDCStairsRoomChangeButton::ChangeButtonClick_OnPointerDown(Object*, Vec2) {
    if (canClick) StartRoutine(YChange());
}

Routine ZDCStairsRoomChangeButton::YChange() {
    canClick = false;
    Change(IsBat());
    co_await Seconds(3);
    canClick = true;
}

void ZDCStairsRoomChangeButton::Change(bool toButterfly) {
    isButterfly = toButterfly;
    Kit::Show(batButton, isButterfly);
    Kit::Show(ButterflyButton, !isButterfly);
    change.Raise();
}

void ZDCStairsRoomChangeButton::Describe(TypeBuilder<ZDCStairsRoomChangeButton>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomChangeButton");
    type.Base<Component>();
    type.Field("batButton", &ZDCStairsRoomChangeButton::batButton);
    type.Field("ButterflyButton", &ZDCStairsRoomChangeButton::ButterflyButton);
    type.Field("isButterfly", &ZDCStairsRoomChangeButton::isButterfly);
    type.Method("IsBat", &ZDCStairsRoomChangeButton::IsBat);
}
template struct Registered<ZDCStairsRoomChangeButton>;
