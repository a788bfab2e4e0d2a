#pragma once
#include "engine/scene/Component.h"
#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"

/// The daily gifts collected, on a slot's card.
class DailyProgressSavePreview : public Component, public ISaveSlotUIMetaDisplay {
public:
    void Setup(const SlotBlocks& blocks) override;

private:
    Ref<Label> _text;
    Ref<Picture> _stars;  // optional: a row of seven, filled from the left
    std::string _dataKey = "DailyState";

    static void Describe(TypeBuilder<DailyProgressSavePreview>& type);
    friend TypeAccess;
};
