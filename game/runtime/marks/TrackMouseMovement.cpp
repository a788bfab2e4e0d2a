#include "game/runtime/marks/TrackMouseMovement.h"
#include "engine/core/TypeBuilder.h"

void TrackMouseMovement::Describe(TypeBuilder<TrackMouseMovement>& type) {
    type.Name("Game", "TrackMouseMovement");
    type.Base<Component>();
}
template struct Registered<TrackMouseMovement>;
