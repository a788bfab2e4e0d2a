#include "game/behaviours/switches/ZDEDisableUntilGameStarts.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Objects.h"

void ZDEDisableUntilGameStarts::Wake() {
    for (const Ref<SceneObject>& target : targets) Kit::Hide(target);
}

void ZDEDisableUntilGameStarts::Start() { StartRoutine(YShowWhenStarted()); }

Routine ZDEDisableUntilGameStarts::YShowWhenStarted() {
    while (!ZDGameManager::Instance() || !ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    co_await NextFrame();
    for (const Ref<SceneObject>& target : targets) Kit::Show(target);
}

void ZDEDisableUntilGameStarts::Describe(TypeBuilder<ZDEDisableUntilGameStarts>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDisableUntilGameStarts");
    type.Base<Component>();
    type.Field("targets", &ZDEDisableUntilGameStarts::targets);
}
template struct Registered<ZDEDisableUntilGameStarts>;
