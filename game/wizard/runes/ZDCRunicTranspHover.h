#pragma once
#include "game/wizard/runes/HeldThingShadows.h"

/// Shows where a held rune belongs. The data holders of socket and rune say so by the same text.
class ZDCRunicTranspHover : public HeldThingShadows {
protected:
    bool IsForBoard(const SceneObject& thing) const override;
    bool IsPlaceOfHeld(const ZDSocket& socket) const override;

private:
    static void Describe(TypeBuilder<ZDCRunicTranspHover>& type);
    friend TypeAccess;
};
