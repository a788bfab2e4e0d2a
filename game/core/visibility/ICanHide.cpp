#include "game/core/visibility/ICanHide.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<ICanHide>& type) { type.Name("Game", "ICanHide"); }
template struct Registered<ICanHide>;
