#pragma once
#include "game/saving/slots/screens/EditProfilePanelIcon.h"
#include "game/saving/slots/widgets/UIElementsPool.h"

class IconCollection;

/// The pictures in the profile editor, of which exactly one is selected.
class EditProfilePanelIconSelection : public Component {
public:
    const std::string& SelectedIconKey() const { return _activeItem->Key; }
    void ClickedIcon(EditProfilePanelIcon* icon);
    void SetActive(const std::string& key);  // an unknown key selects the first

protected:
    void Wake() override;

private:
    Ref<IconCollection> _iconCollection;
    UIElementsPool<EditProfilePanelIcon> _elementsPool;
    Ref<EditProfilePanelIcon> _activeItem;

    void Adopt(EditProfilePanelIcon* icon);

    static void Describe(TypeBuilder<EditProfilePanelIconSelection>& type);
    friend TypeAccess;
};
