#include "game/menus/locks/UnlockButtonHiddenGiftObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

// One that was saved while hidden brings its place along.
void UnlockButtonHiddenGiftObject::Start() {
    if (!IsParked()) originalPosition = Place().Parent()->WorldPosition();
    UnlockButtonHiddenObject::Start();
}

void UnlockButtonHiddenGiftObject::Describe(TypeBuilder<UnlockButtonHiddenGiftObject>& type) {
    type.Name("Game", "UnlockButtonHiddenGiftObject");
    type.Base<UnlockButtonHiddenObject>();
    type.Field("originalPosition", &UnlockButtonHiddenGiftObject::originalPosition);
}
template struct Registered<UnlockButtonHiddenGiftObject>;
