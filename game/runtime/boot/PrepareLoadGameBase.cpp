#include "game/runtime/boot/PrepareLoadGameBase.h"
#include <algorithm>
#include <stdexcept>
#include "engine/content/ContentFile.h"
#include "engine/core/TypeBuilder.h"
#include "game/runtime/boot/LoadGame.h"

void PrepareLoadGameBase::Describe(TypeBuilder<PrepareLoadGameBase>& type) {
    type.Name("Game", "Zandrel.Core.PrepareLoadGameBase");
    type.Base<Component>();
}
template struct Registered<PrepareLoadGameBase>;
