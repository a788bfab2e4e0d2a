#include "game/fairy/glade/ZDCFairyAccornRandomSpawner.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDClickSpawner.h"

void ZDCFairyAccornRandomSpawner::Start() {
    if (!cs) return;
    cs->OnDraggableSpawned.Add(this, &ZDCFairyAccornRandomSpawner::Cs_OnDraggableSpawned);
    StartRoutine(SpawnAccorn());
}

Routine ZDCFairyAccornRandomSpawner::SpawnAccorn() {
    for (;;) {
        co_await Seconds(Chance().Between(intervalMin, intervalMax));
        if (cs->canSpawn && cs->AvailItemsCount() > 0 && !cs->AreManyAbout(MostLeftLying)) cs->GenerateNewItem();
    }
}

void ZDCFairyAccornRandomSpawner::Cs_OnDraggableSpawned(Object*, ZDDraggableObject* draggable) {
    draggable->SetLocalPositionX(Chance().Between(minMaxX.x, minMaxX.y));
    draggable->BeginDrop();
}

void ZDCFairyAccornRandomSpawner::Describe(TypeBuilder<ZDCFairyAccornRandomSpawner>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyAccornRandomSpawner");
    type.Base<ZDBehaviour>();
    type.Field("intervalMin", &ZDCFairyAccornRandomSpawner::intervalMin);
    type.Field("intervalMax", &ZDCFairyAccornRandomSpawner::intervalMax);
    type.Field("minMaxX", &ZDCFairyAccornRandomSpawner::minMaxX);
    type.Field("cs", &ZDCFairyAccornRandomSpawner::cs);
}
template struct Registered<ZDCFairyAccornRandomSpawner>;
