#include "game/menus/locks/UnlockButtonHiddenGiftCharacter.h"
#include "engine/core/TypeBuilder.h"

void UnlockButtonHiddenGiftCharacter::Describe(TypeBuilder<UnlockButtonHiddenGiftCharacter>& type) {
    type.Name("Game", "UnlockButtonHiddenGiftCharacter");
    type.Base<UnlockButtonHiddenCharacter>();
}
template struct Registered<UnlockButtonHiddenGiftCharacter>;
