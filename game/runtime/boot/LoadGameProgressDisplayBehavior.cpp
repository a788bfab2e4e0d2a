#include "game/runtime/boot/LoadGameProgressDisplayBehavior.h"
#include "engine/core/TypeBuilder.h"

void LoadGameProgressDisplayBehavior::Describe(TypeBuilder<LoadGameProgressDisplayBehavior>& type) {
    using Self = LoadGameProgressDisplayBehavior;
    type.Name("Game", "Zandrel.Core.LoadGameProgressDisplayBehavior");
    type.Base<ZDBehaviour>();
    type.Field("_loadGame", &Self::_loadGame);
    type.Field("_progressText", &Self::_progressText);
    type.Field("_loadingImage", &Self::_loadingImage);
    type.Field("_rotationSpeed", &Self::_rotationSpeed);
    type.Field("_rotationEuler", &Self::_rotationEuler);
    type.Field("_progress", &Self::_progress);
}
template struct Registered<LoadGameProgressDisplayBehavior>;
