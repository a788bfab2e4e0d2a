#include "game/runtime/marks/IncrementRenderQueue.h"
#include "engine/core/TypeBuilder.h"

void IncrementRenderQueue::Describe(TypeBuilder<IncrementRenderQueue>& type) {
    type.Name("Game", "IncrementRenderQueue");
    type.Base<Component>();
}
template struct Registered<IncrementRenderQueue>;
