#include "game/saving/slots/screens/SlotSelectionElement.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/saving/slots/cloud/ICloudSaveSlot.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"
#include "game/saving/slots/previews/SlotTimeText.h"

void SlotSelectionElement::Wake() { _activeSceneObject->SetActive(Active); }

void SlotSelectionElement::Start() {
    _button->OnClick.Add(this, &SlotSelectionElement::Pick);
    _removeButton->OnClick.Add(this, &SlotSelectionElement::Remove);
    _editButton->OnClick.Add(this, &SlotSelectionElement::Edit);
}

void SlotSelectionElement::SetUp(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud, bool active) {
    LocalSlot = local;
    CloudSlot = cloud;
    Active = active;
    bool isConflict = cloud && local->CompareWith(*cloud) == SaveSlot::Newer::Both;
    _conflictSceneObject->SetActive(isConflict);
    if (_cloudSceneObject) _cloudSceneObject->SetActive(cloud && !isConflict);
    _activeSceneObject->SetActive(active);
    _editButton->Owner().SetActive(active);
    _removeButton->Owner().SetActive(!active);
    if (&_button->Owner() != &Owner()) _button->Owner().SetActive(!active);
    UpdateSaveTime();
    ISaveSlotUIMetaDisplay::SetupAllBelow(Owner(), local->LoadAll());
}

void SlotSelectionElement::UpdateSaveTime() {
    if (!CloudSlot && !LocalSlot) return;
    Date time = CloudSlot ? CloudSlot->ModificationDate() : LocalSlot->LastWrite;
    _timeText->text = SlotTimeText(time, "MMMM dd, yyyy HH:mm");
}

void SlotSelectionElement::Describe(TypeBuilder<SlotSelectionElement>& type) {
    type.Name("Game", "SaveSystem.UI.SlotSelectionElement");
    type.Base<Component>();
    type.Field("_timeText", &SlotSelectionElement::_timeText);
    type.Field("_button", &SlotSelectionElement::_button);
    type.Field("_removeButton", &SlotSelectionElement::_removeButton);
    type.Field("_editButton", &SlotSelectionElement::_editButton);
    type.Field("_activeSceneObject", &SlotSelectionElement::_activeSceneObject);
    type.Field("_conflictSceneObject", &SlotSelectionElement::_conflictSceneObject);
    type.Field("_cloudSceneObject", &SlotSelectionElement::_cloudSceneObject);
    type.Method("Pick", &SlotSelectionElement::Pick);
}
template struct Registered<SlotSelectionElement>;
