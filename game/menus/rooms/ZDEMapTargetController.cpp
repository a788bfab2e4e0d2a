#include "game/menus/rooms/ZDEMapTargetController.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/menus/rooms/ZDEMapManager.h"

void ZDEMapTargetController::Start() {
    FillFromParent(mapManager);
    Fill(clickable);
    clickable->OnPointerDown.Add(this, &ZDEMapTargetController::Pressed);
}

void ZDEMapTargetController::Pressed(Object*, Vec2) { mapManager->MakeRoute(WorldPosition()); }

void ZDEMapTargetController::Describe(TypeBuilder<ZDEMapTargetController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMapTargetController");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDEMapTargetController>;
