#include "game/core/objects/IInput.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<IInput>& type) { type.Name("Game", "Zandrel.Core.IInput"); }
template struct Registered<IInput>;
