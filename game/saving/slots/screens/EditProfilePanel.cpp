#include "game/saving/slots/screens/EditProfilePanel.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/previews/ProfileData.h"
#include "game/saving/slots/screens/EditProfilePanelIconSelection.h"

void EditProfilePanel::Wake() {
    _saveButton->OnClick.Add(this, &EditProfilePanel::Save);
    _userNameInput->characterLimit = ProfileData::LongestName;
    _userNameInput->OnValueChanged.Add(this, &EditProfilePanel::NameChanged);
}

Ref<IVisibilityController> EditProfilePanel::VisibilityController() const {
    return Owner().Get<IVisibilityController>();
}

void EditProfilePanel::SetTargetSlot(std::shared_ptr<SaveSlot> slot, const SaveSlotList& all) {
    _slot = std::move(slot);
    ProfileData proposal{"User" + std::to_string(Chance().Between(1, 998)), ""};
    const ProfileData profile = ProfileData::ReadOr(_slot->LoadAll(), _dataKey, proposal);
    _userNameInput->SetText(profile.UserName);
    std::vector<std::string> others;
    for (const std::shared_ptr<SaveSlot>& other : all)
        if (other != _slot) others.push_back(ProfileData::ReadOr(other->LoadAll(), _dataKey, {}).Icon);
    _iconSelection->Offer(profile.Icon, others);
}

void EditProfilePanel::NameChanged(std::string name) {
    _saveButton->interactable = name.find_first_not_of(" \u3000") != name.npos;
}

void EditProfilePanel::Save() {
    ProfileData profile{_userNameInput->Text(), _iconSelection->SelectedIconKey()};
    try {
        SaveSlotExtensions::SetJson(*_slot, _dataKey, profile);
    } catch (const FileError& error) {
        Log::Error(error.what(), this);
        return OnRefused.Raise();
    }
    Close();
}

void EditProfilePanel::Close() { VisibilityController()->SetVisible(false); }

void EditProfilePanel::Describe(TypeBuilder<EditProfilePanel>& type) {
    type.Name("Game", "SaveSystem.UI.EditProfilePanel");
    type.Base<Component>();
    type.Field("_iconSelection", &EditProfilePanel::_iconSelection);
    type.Field("_saveButton", &EditProfilePanel::_saveButton);
    type.Field("_dataKey", &EditProfilePanel::_dataKey);
    type.Field("_userNameInput", &EditProfilePanel::_userNameInput);
    type.Method("Close", &EditProfilePanel::Close);
}
template struct Registered<EditProfilePanel>;
