#include "game/saving/slots/screens/SlotSelectionButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/previews/IconCollection.h"
#include "game/saving/slots/previews/ProfileData.h"

void SlotSelectionButton::Start() { _button->OnClick.Add(this, &SlotSelectionButton::Open); }

void SlotSelectionButton::Update() {
    const std::shared_ptr<SaveSlot>& slot = _saveSlotVar->Value();
    if (!slot || (slot == shown && slot->Revision() == _change)) return;
    shown = slot;
    _change = slot->Revision();
    const bool isNamed = ProfileData::Show(slot->LoadAll(), _dataKey, *_iconCollection, *_userName, *_profileImage);
    _userName->Owner().SetActive(isNamed);  // no child would know the default name for its own
    if (_nameless) _nameless->SetActive(!isNamed);
}

void SlotSelectionButton::Open() {
    if (screen || !shown) return;  // two fingers may click in one frame
    screen = &Copy(*_selectionBlueprint);
    Scenes::Move(*screen, *Owner().InScene());
}

void SlotSelectionButton::Describe(TypeBuilder<SlotSelectionButton>& type) {
    type.Name("Game", "SaveSystem.UI.SlotSelectionButton");
    type.Base<Component>();
    type.Field("_selectionBlueprint", &SlotSelectionButton::_selectionBlueprint);
    type.Field("_button", &SlotSelectionButton::_button);
    type.Field("_saveSlotVar", &SlotSelectionButton::_saveSlotVar);
    type.Field("_profileImage", &SlotSelectionButton::_profileImage);
    type.Field("_userName", &SlotSelectionButton::_userName);
    type.Field("_nameless", &SlotSelectionButton::_nameless);
    type.Field("_dataKey", &SlotSelectionButton::_dataKey);
    type.Field("_iconCollection", &SlotSelectionButton::_iconCollection);
}
template struct Registered<SlotSelectionButton>;
