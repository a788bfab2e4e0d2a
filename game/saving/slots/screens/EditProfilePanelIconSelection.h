#pragma once
#include "game/saving/slots/screens/EditProfilePanelIcon.h"
#include "game/saving/slots/widgets/UIElementsPool.h"

class IconCollection;

/// The pictures in the profile editor, of which exactly one is selected.
class EditProfilePanelIconSelection : public Component {
public:
    const std::string& SelectedIconKey() const { return _activeItem->Key; }
    void ClickedIcon(EditProfilePanelIcon* icon);
    /// Shows those that no other child has, or all when none is left, and selects one's own or the first.
    void Offer(const std::string& own, const std::vector<std::string>& others);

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
