#pragma once
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/visibility/IVisibilityController.h"
#include "game/saving/slots/local/SaveSlotController.h"

class EditProfilePanelIconSelection;

/// Where a child gives its slot a name and a picture. Only the save button writes; closed in any other way, the
/// panel leaves the slot as it was.
class EditProfilePanel : public Component {
public:
    Event<> OnRefused;  // the disk is full

    Ref<IVisibilityController> VisibilityController() const;
    /// Each child has an animal of its own. That of one who is hidden is kept for it, because it may come back.
    void SetTargetSlot(std::shared_ptr<SaveSlot> slot, const SaveSlotList& all);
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
