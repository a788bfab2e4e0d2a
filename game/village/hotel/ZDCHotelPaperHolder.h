#pragma once
#include "game/household/bath/ZDEToiletPaperHolder.h"

class ZDEToiletPaper;

/// A paper holder that keeps its own picture of a roll, and tints it with the colour in the roll's data holder.
class ZDCHotelPaperHolder : public ZDEToiletPaperHolder {
protected:
    void ShowRoll(SpriteRenderer& full, const ZDEToiletPaper& roll) override;

private:
    static void Describe(TypeBuilder<ZDCHotelPaperHolder>& type);
    friend TypeAccess;
};
