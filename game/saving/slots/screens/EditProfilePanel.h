#pragma once
#include <memory>
#include <string>
#include "engine/scene/Component.h"
#include "game/core/visibility/IVisibilityController.h"

class EditProfilePanelIconSelection;
class SaveSlot;

/// Where a child gives its slot a name and a picture. Only the save button writes; closed in any other way, the
/// panel leaves the slot as it was.
class EditProfilePanel : public Component {
public:
    Ref<IVisibilityController> VisibilityController() const;
    void SetTargetSlot(std::shared_ptr<SaveSlot> slot);
    void Close();

protected:
    void Wake() override;

private:
    Ref<EditProfilePanelIconSelection> _iconSelection;
    Ref<Button> _saveButton;
    std::string _dataKey = "ProfileData";
    Ref<InputField> _userNameInput;
    std::shared_ptr<SaveSlot> _slot;

    void NameChanged(std::string name);
    void Save();

    static void Describe(TypeBuilder<EditProfilePanel>& type);
    friend TypeAccess;
};
