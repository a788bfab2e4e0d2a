#include "game/runtime/boot/BootStepBase.h"
#include "engine/core/TypeBuilder.h"

void BootStepBase::Describe(TypeBuilder<BootStepBase>& type) {
    type.Name("Game", "Zandrel.Core.BootStepBase");
    type.Base<Component>();
}
template struct Registered<BootStepBase>;
