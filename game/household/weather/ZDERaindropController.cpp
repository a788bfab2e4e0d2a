#include "game/household/weather/ZDERaindropController.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/weather/ZDERainDrop.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

void ZDERaindropController::Start() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDERaindropController::HandleBeforeSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDERaindropController::HandleAfterSave);
    if (!rainRCompList.empty()) StartRoutine(YStart());
}

Routine ZDERaindropController::YStart() {
    while (!rainRCompList.front().IsAssigned()) co_await NextFrame();
    for (const RSceneObject& entry : rainRCompList)
        if (Ref<ZDERainDrop> drop = entry.IsAssigned() ? entry.Target()->Get<ZDERainDrop>() : nullptr)
            rainDrops.push_back(drop);
    Collect(false);
    RandomTimeDrop();
}

void ZDERaindropController::RandomTimeDrop() {
    CancelCalls();
    CallLater(&ZDERaindropController::DropRain, static_cast<float>(Chance().Between(2, 4)));
}

void ZDERaindropController::DropRain() {
    if (current >= Kit::Count(rainDrops)) {
        current = 0;
        Collect(false);
    } else if (Ref<ZDERainDrop> drop = Kit::At(rainDrops, current++)) {
        drop->SetActive(true);
        drop->Draggable()->BeginDrop();
    }
    RandomTimeDrop();
}

void ZDERaindropController::Collect(bool shown) {
    for (const Ref<ZDERainDrop>& drop : rainDrops) {
        if (!drop) continue;
        Ref<ZDDraggableObject> draggable = drop->Draggable();
        draggable->StayPut();
        Kit::Enable(draggable->Physics()->DraggableCollider(), false);
        draggable->UpdateSorting(500, SpriteLayer::S_INTERACTIVE);
        drop->Place().SetParent(&Place());
        drop->Place().SetPosition({});
        drop->SetActive(shown);
    }
}

void ZDERaindropController::Describe(TypeBuilder<ZDERaindropController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERaindropController");
    type.Base<ZDBehaviour>();
    type.Field("rainRCompList", &ZDERaindropController::rainRCompList);
    type.Method("RandomTimeDrop", &ZDERaindropController::RandomTimeDrop);
    type.Method("DropRain", &ZDERaindropController::DropRain);
}
template struct Registered<ZDERaindropController>;
