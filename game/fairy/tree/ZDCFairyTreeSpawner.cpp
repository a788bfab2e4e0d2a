#include "game/fairy/tree/ZDCFairyTreeSpawner.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"

void ZDCFairyTreeSpawner::Start() {
    if (!socket || !closeDoorSpriteRenderer)
        return Kit::ReportSetUp("The door needs its socket and its picture.", this);
    socket->OnRemovedObject.Add(this, &ZDCFairyTreeSpawner::Socket_OnRemovedObject);
    closeDoorSpriteRenderer->color = lastClickable.hasBeenInitialized ? lastClickable.color : defaultDoorColor;
    availableSpawnerList = spawnerListWithColors;
    CallLater(&ZDCFairyTreeSpawner::SpawnSomething, static_cast<float>(Chance().Between(10, 19)));
}

void ZDCFairyTreeSpawner::SpawnSomething() {
    CallLater(&ZDCFairyTreeSpawner::SpawnSomething, Chance().Between(2.f, 5.f));
    if (socket->Owner().Below<ZDDraggableObject>() || !closeDoorSpriteRenderer->Owner().IsActiveInHierarchy()) return;
    Draw();
    if (!lastClickable.spawner || !lastClickable.spawner->GenerateNewItem()) return;
    lastClickable.hasBeenInitialized = true;
    FadeDoorTo(lastClickable.color);
}

void ZDCFairyTreeSpawner::Draw() {
    int lot = Chance().Below(0, Kit::Count(availableSpawnerList) + lotsOfLast);
    if (!Kit::Has(availableSpawnerList, lot)) return;
    auto drawn = availableSpawnerList.begin() + lot;
    lastClickable.spawner = drawn->spawner;
    lastClickable.color = drawn->color;
    availableSpawnerList.erase(drawn);
    ++lotsOfLast;
}

void ZDCFairyTreeSpawner::Socket_OnRemovedObject(Object*, ZDDraggableObject*) {
    CancelCalls(&ZDCFairyTreeSpawner::SpawnSomething);
    CallLater(&ZDCFairyTreeSpawner::SpawnSomething, 5);
    if (lastClickable.spawner) ++lotsOfLast;
    lastClickable.hasBeenInitialized = false;
    FadeDoorTo(defaultDoorColor);
}

void ZDCFairyTreeSpawner::FadeDoorTo(const Color& color) {
    StopRoutine(fade);
    fade = StartRoutine(ChangeDoorColor(color));
}

Routine ZDCFairyTreeSpawner::ChangeDoorColor(Color tempColor) {
    Color begin = closeDoorSpriteRenderer->color;
    for (float t : Kit::Blend(1.5625f, Ease::InSine)) {
        closeDoorSpriteRenderer->color = Kit::Mix(begin, tempColor, t);
        co_await NextFrame();
    }
}

void ZDCFairyTreeSpawner::ZDClickableWithColor::Describe(TypeBuilder<ZDClickableWithColor>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeSpawner+ZDClickableWithColor");
    type.Field("spawner", &ZDClickableWithColor::spawner);
    type.Field("color", &ZDClickableWithColor::color);
    type.Field("hasBeenInitialized", &ZDClickableWithColor::hasBeenInitialized);
}
template struct Registered<ZDCFairyTreeSpawner::ZDClickableWithColor>;

void ZDCFairyTreeSpawner::Describe(TypeBuilder<ZDCFairyTreeSpawner>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeSpawner");
    type.Base<ZDInteractive>();
    type.Field("spawnerListWithColors", &ZDCFairyTreeSpawner::spawnerListWithColors);
    type.Field("defaultDoorColor", &ZDCFairyTreeSpawner::defaultDoorColor);
    type.Field("closeDoorSpriteRenderer", &ZDCFairyTreeSpawner::closeDoorSpriteRenderer);
    type.Field("availableSpawnerList", &ZDCFairyTreeSpawner::availableSpawnerList);
    type.Field("socket", &ZDCFairyTreeSpawner::socket);
    type.Field("lastClickable", &ZDCFairyTreeSpawner::lastClickable);
    type.Method("SpawnSomething", &ZDCFairyTreeSpawner::SpawnSomething);
}
template struct Registered<ZDCFairyTreeSpawner>;
