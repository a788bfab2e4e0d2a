#include "game/core/objects/IInput.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"

void Describe(TypeBuilder<IInput>& type) { type.Name("Game", "Zandrel.Core.IInput"); }
template struct Registered<IInput>;
