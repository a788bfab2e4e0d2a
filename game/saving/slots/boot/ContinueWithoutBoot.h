#pragma once
#include "game/saving/slots/boot/ContinueGameBehaviour.h"

/// Gives a location its slot when the program was started past the boot scene. There is no login then, so no cloud.
class ContinueWithoutBoot : public ContinueGameBehaviour {
protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ContinueWithoutBoot>& type);
    friend TypeAccess;
};
