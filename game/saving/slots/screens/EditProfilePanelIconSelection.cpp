#include "game/saving/slots/screens/EditProfilePanelIconSelection.h"
#include "game/saving/slots/previews/IconCollection.h"

void EditProfilePanelIconSelection::Wake() {
    _elementsPool.CreatedInstance.Add(this, &EditProfilePanelIconSelection::Adopt);
    _elementsPool.Init();
    for (const IconCollection::IconEntry& entry : _iconCollection->Entries())
        _elementsPool.GetInstance().Setup(entry.Icon, entry.Key);
    SetActive("");
}

void EditProfilePanelIconSelection::Adopt(EditProfilePanelIcon* icon) {
    icon->Clicked.Add(this, &EditProfilePanelIconSelection::ClickedIcon);
    icon->SelectState(false);
}

void EditProfilePanelIconSelection::ClickedIcon(EditProfilePanelIcon* icon) {
    if (_activeItem) _activeItem->SelectState(false);
    _activeItem = icon;
    if (icon) icon->SelectState(true);
}

void EditProfilePanelIconSelection::SetActive(const std::string& key) {
    std::vector<Ref<EditProfilePanelIcon>> icons = _elementsPool.GetActiveItems();
    if (icons.empty()) return;
    auto found = std::ranges::find_if(icons, [&](const auto& icon) { return icon->Key == key; });
    ClickedIcon(found == icons.end() ? icons.front() : *found);
}

void EditProfilePanelIconSelection::Describe(TypeBuilder<EditProfilePanelIconSelection>& type) {
    type.Name("Game", "SaveSystem.UI.EditProfilePanelIconSelection");
    type.Base<Component>();
    type.Field("_iconCollection", &EditProfilePanelIconSelection::_iconCollection);
    type.Field("_elementsPool", &EditProfilePanelIconSelection::_elementsPool);
}
template struct Registered<EditProfilePanelIconSelection>;
template struct Registered<UIElementsPool<EditProfilePanelIcon>>;
