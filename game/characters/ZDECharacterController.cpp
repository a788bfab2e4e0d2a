#include "game/characters/ZDECharacterController.h"
#include "engine/core/TypeBuilder.h"

void ZDECharacterController::Describe(TypeBuilder<ZDECharacterController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterController");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDECharacterController>;
