#include "game/castle/bath/ZDCToiletPaperDisplay.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/bath/ZDEToiletPaper.h"

void ZDCToiletPaperDisplay::Start() {
    if (Fill(spawner)) StartRoutine(YStock());
}

Routine ZDCToiletPaperDisplay::YStock() {
    co_await Seconds(0.5f);
    std::vector<Ref<ZDEToiletPaper>> left, all;
    spawner->spawnTarget->Owner().AllBelow(left);
    while (spawner->AvailItemsCount() > 0 && spawner->GenerateNewItem()) co_await NextFrame();
    co_await Seconds(0.5f);
    spawner->spawnTarget->Owner().AllBelow(all);
    for (const Ref<ZDEToiletPaper>& roll : all)  // one that was left full at the foot stays there
        if (std::ranges::count(left, roll) == 0 || roll->spawner->AvailItemsCount() < itemNum)
            HandleSpawn(spawner, roll->Draggable());
    spawner->OnDraggableSpawned.Add(this, &ZDCToiletPaperDisplay::HandleSpawn);
    spawner->OnDraggableAdded.Add(this, &ZDCToiletPaperDisplay::HandleAdd);
}

bool ZDCToiletPaperDisplay::FindPlace(ZDDraggableObject* draggable) {
    draggable->SetActive(true);
    for (const RSceneObject& position : positions) {
        Ref<SceneObject> place = position.Target();
        if (!place || place->Below<ZDDraggableObject>()) continue;
        ZDUtilities::SetParent(*draggable, &place->Place());
        draggable->StopRoutines();
        draggable->Physics()->SetKinematic(true);
        draggable->SetLocalPosition({0, 0});
        return true;
    }
    return false;
}

void ZDCToiletPaperDisplay::HandleSpawn(Object*, ZDDraggableObject* draggable) {
    draggable->SetActive(true);
    Ref<ZDClickSpawner> sheets = draggable->Owner().Below<ZDClickSpawner>();
    if (!sheets) return;
    if (sheets->AvailItemsCount() >= itemNum) FindPlace(draggable);
    else sheets->OnDraggableAdded.AddOnce(this, &ZDCToiletPaperDisplay::HandlePaperAdd);
}

void ZDCToiletPaperDisplay::HandlePaperAdd(Object* sender, ZDBehaviour*) {
    auto& sheets = dynamic_cast<ZDClickSpawner&>(*sender);
    Ref<ZDEToiletPaper> roll = sheets.Owner().Above<ZDEToiletPaper>();
    if (!roll || sheets.AvailItemsCount() < itemNum) return;
    sheets.OnDraggableAdded.Remove(this, &ZDCToiletPaperDisplay::HandlePaperAdd);
    // A roll that has been taken meanwhile is not pulled out of a hand.
    if (roll->Place().Parent() == spawner->spawnTarget.Get() && !roll->Draggable()->isMoving)
        FindPlace(roll->Draggable());
}

void ZDCToiletPaperDisplay::HandleAdd(Object*, ZDBehaviour*) {
    spawner->SetActive(true);
    CallLater(&ZDCToiletPaperDisplay::SpawnDelayed, delay);
}

void ZDCToiletPaperDisplay::SpawnDelayed() {
    if (spawner->AvailItemsCount() > 0) spawner->GenerateNewItem();
}

void ZDCToiletPaperDisplay::Describe(TypeBuilder<ZDCToiletPaperDisplay>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCToiletPaperDisplay");
    type.Base<ZDBehaviour>();
    type.Field("itemNum", &ZDCToiletPaperDisplay::itemNum);
    type.Field("positions", &ZDCToiletPaperDisplay::positions);
    type.Field("delay", &ZDCToiletPaperDisplay::delay);
    type.Method("SpawnDelayed", &ZDCToiletPaperDisplay::SpawnDelayed);
}
template struct Registered<ZDCToiletPaperDisplay>;
