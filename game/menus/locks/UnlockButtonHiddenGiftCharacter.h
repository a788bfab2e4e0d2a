#pragma once
#include "game/menus/locks/UnlockButtonHiddenCharacter.h"

/// Hides a doll that is a gift, in just the same way.
class UnlockButtonHiddenGiftCharacter : public UnlockButtonHiddenCharacter {
    static void Describe(TypeBuilder<UnlockButtonHiddenGiftCharacter>& type);
    friend TypeAccess;
};
