#include "game/saving/slots/screens/SlotReconciliationElement.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/runtime/texts/TranslationManager.h"
#include "game/saving/slots/cloud/ICloudSaveSlot.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"
#include "game/saving/slots/previews/SlotTimeText.h"

void SlotReconciliationElement::Choose() { _button->OnClick.Raise(); }

void SlotReconciliationElement::SetUp(const SaveSlot& local) { Show("slot_local", local.LastWrite, local.LoadAll()); }

void SlotReconciliationElement::SetUp(const ICloudSaveSlot& cloud) {
    Show("slot_cloud", cloud.ModificationDate(), cloud.Data());
}

void SlotReconciliationElement::Show(const char* title, Date time, const SlotBlocks& blocks) {
    TranslationManager::GetDataFromKey(title, _text->text);
    _dateTime->text = SlotTimeText(time, _dateTimeFormat);
    ISaveSlotUIMetaDisplay::SetupAllBelow(Owner(), blocks);
}

void SlotReconciliationElement::Describe(TypeBuilder<SlotReconciliationElement>& type) {
    type.Name("Game", "SaveSystem.UI.SlotReconciliationElement");
    type.Base<Component>();
    type.Field("_button", &SlotReconciliationElement::_button);
    type.Field("_text", &SlotReconciliationElement::_text);
    type.Field("_dateTime", &SlotReconciliationElement::_dateTime);
    type.Field("_dateTimeFormat", &SlotReconciliationElement::_dateTimeFormat);
    type.Method("Choose", &SlotReconciliationElement::Choose);
}
template struct Registered<SlotReconciliationElement>;
