#include "game/saving/slots/previews/DailyProgressSavePreview.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/savers/DailyState.h"

void DailyProgressSavePreview::Setup(const SlotBlocks& blocks) {
    int32_t day = SaveSlotExtensions::ReadOr(blocks, _dataKey, DailyState()).CurrentDay;
    _text->text = std::to_string(day) + "/7";
    if (_stars) _stars->fillAmount = std::clamp(static_cast<float>(day) / 7, 0.f, 1.f);
}

void DailyProgressSavePreview::Describe(TypeBuilder<DailyProgressSavePreview>& type) {
    type.Name("Game", "SaveSystem.UI.DailyProgressSavePreview");
    type.Base<Component, ISaveSlotUIMetaDisplay>();
    type.Field("_text", &DailyProgressSavePreview::_text);
    type.Field("_stars", &DailyProgressSavePreview::_stars);
    type.Field("_dataKey", &DailyProgressSavePreview::_dataKey);
}
template struct Registered<DailyProgressSavePreview>;
