#include "game/core/world/IManager.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/Engine.h"

void Describe(TypeBuilder<IManager>& type) { type.Name("Game", "Zandrel.Core.IManager"); }
template struct Registered<IManager>;
