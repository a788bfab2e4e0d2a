#pragma once
#include "game/wizard/runes/HeldThingShadows.h"

/// Shows where a held decoration can hang: in any free slot.
class ZDCWizardDecorationShadow : public HeldThingShadows {
protected:
    bool IsForBoard(const SceneObject& thing) const override;

private:
    static void Describe(TypeBuilder<ZDCWizardDecorationShadow>& type);
    friend TypeAccess;
};
