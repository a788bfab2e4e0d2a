#include "game/runtime/boot/PrepareLoadGameBase.h"
#include "engine/core/TypeBuilder.h"

void PrepareLoadGameBase::Describe(TypeBuilder<PrepareLoadGameBase>& type) {
    type.Name("Game", "Zandrel.Core.PrepareLoadGameBase");
    type.Base<Component>();
}
template struct Registered<PrepareLoadGameBase>;
