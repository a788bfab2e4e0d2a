#include "game/castle/dungeon/ZDCStairsRoomBatEye.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Objects.h"

void ZDCStairsRoomBatEye::Start() { StartRoutine(YPeep()); }

Routine ZDCStairsRoomBatEye::YPeep() {
    while (true) {
        Kit::Show(batEye);
        co_await Seconds(static_cast<float>(Chance().Between(2, 3)));
        Kit::Hide(batEye);
        co_await Seconds(static_cast<float>(Chance().Between(5, 6)));
    }
}

void ZDCStairsRoomBatEye::Describe(TypeBuilder<ZDCStairsRoomBatEye>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomBatEye");
    type.Base<Component>();
    type.Field("batEye", &ZDCStairsRoomBatEye::batEye);
}
template struct Registered<ZDCStairsRoomBatEye>;
