#include "game/runtime/backkey/IHandleBackButton.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<IHandleBackButton>& type) { type.Name("Game", "IHandleBackButton"); }
template struct Registered<IHandleBackButton>;
