#include "game/runtime/boot/BootStepBase.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/runtime/boot/BootRunner.h"

void BootStepBase::Describe(TypeBuilder<BootStepBase>& type) {
    type.Name("Game", "Zandrel.Core.BootStepBase");
    type.Base<Component>();
}
template struct Registered<BootStepBase>;
