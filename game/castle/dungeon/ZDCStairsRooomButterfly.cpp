#include "game/castle/dungeon/ZDCStairsRooomButterfly.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

void ZDCStairsRooomButterfly::Fly() {
    StopRoutines();
    StartRoutine(ButterFlyFly());
}

Routine ZDCStairsRooomButterfly::ButterFlyFly() {
    stop = false;
    while (!stop) {
        Kit::Hide(Kit::At(wingsPosition, index));
        index = Kit::Wrapped(index + 1, Kit::Count(wingsPosition));
        Kit::Show(Kit::At(wingsPosition, index));
        co_await Seconds(0.2f);
    }
}

void ZDCStairsRooomButterfly::Describe(TypeBuilder<ZDCStairsRooomButterfly>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRooomButterfly");
    type.Base<Component>();
    type.Field("wingsPosition", &ZDCStairsRooomButterfly::wingsPosition);
    type.Field("index", &ZDCStairsRooomButterfly::index);
    type.Field("stop", &ZDCStairsRooomButterfly::stop);
    type.Method("Fly", &ZDCStairsRooomButterfly::Fly);
    type.Method("StopFly", &ZDCStairsRooomButterfly::StopFly);
}
template struct Registered<ZDCStairsRooomButterfly>;
