#include "game/menus/rooms/ZDEMapManager.h"
#include <cstdio>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/menus/rooms/ZDEMapBalloonController.h"

void ZDEMapManager::Start() { FillFromCildren(balloon); }

void ZDEMapManager::MakeRoute(Vec2 target) {
    Vec2 from = balloon->WorldPosition();
    char line[96];
    std::snprintf(line, sizeof line, "from(%.1f, %.1f)To(%.1f, %.1f)", from.x, from.y, target.x, target.y);
    Log::Info(line, this);
}

void ZDEMapManager::Describe(TypeBuilder<ZDEMapManager>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMapManager");
    type.Base<ZDBehaviour>();
    type.Method("MakeRoute", &ZDEMapManager::MakeRoute);
}
template struct Registered<ZDEMapManager>;
