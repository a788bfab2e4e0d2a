#include "game/behaviours/doors/ZDEOnDoorOpens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/doors/ZDEDoor.h"
#include "game/kit/Objects.h"

void ZDEOnDoorOpens::Start() { StartRoutine(YFollowDoor()); }

Routine ZDEOnDoorOpens::YFollowDoor() {
    while (!door.IsAssigned()) co_await NextFrame();
    Ref<ZDEDoor> currDoor = door.GetTarget<ZDEDoor>();
    if (!currDoor) co_return;
    currDoor->onClosing.Add(this, &ZDEOnDoorOpens::HandleClosing);
    currDoor->onOpening.Add(this, &ZDEOnDoorOpens::HandleOpening);
}

void ZDEOnDoorOpens::HandleOpening(Object*) { Kit::Enable(Owner().Get<BoxCollider>(), true); }
void ZDEOnDoorOpens::HandleClosing(Object*) { Kit::Enable(Owner().Get<BoxCollider>(), false); }

void ZDEOnDoorOpens::Describe(TypeBuilder<ZDEOnDoorOpens>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEOnDoorOpens");
    type.Base<ZDBehaviour>();
    type.Field("door", &ZDEOnDoorOpens::door);
}
template struct Registered<ZDEOnDoorOpens>;
