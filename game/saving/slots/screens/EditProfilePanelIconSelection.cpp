#include "game/saving/slots/screens/EditProfilePanelIconSelection.h"
#include "game/saving/slots/previews/IconCollection.h"

void EditProfilePanelIconSelection::Wake() {
    _elementsPool.CreatedInstance.Add(this, &EditProfilePanelIconSelection::Adopt);
    _elementsPool.Init();
    for (const IconCollection::IconEntry& entry : _iconCollection->Entries())
        _elementsPool.GetInstance().Setup(entry.Icon, entry.Key);
    Offer("", {});
}

void EditProfilePanelIconSelection::Offer(const std::string& own, const std::vector<std::string>& others) {
    auto icons = Owner().AllBelow<EditProfilePanelIcon>(Inactive::Include);
    auto isFree = [&](const Ref<EditProfilePanelIcon>& icon) {
        return icon->Key == own || std::ranges::none_of(others, [&](const std::string& key) {
                   return _iconCollection->FindOrFirst(key).Key == icon->Key;
               });
    };
    const bool isAnyFree = std::ranges::any_of(icons, isFree);
    Ref<EditProfilePanelIcon> selected;
    for (const Ref<EditProfilePanelIcon>& icon : icons) {
        icon->Owner().SetActive(!isAnyFree || isFree(icon));
        if (icon->Owner().IsActive() && (!selected || icon->Key == own)) selected = icon;
    }
    ClickedIcon(selected);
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

void EditProfilePanelIconSelection::Describe(TypeBuilder<EditProfilePanelIconSelection>& type) {
    type.Name("Game", "SaveSystem.UI.EditProfilePanelIconSelection");
    type.Base<Component>();
    type.Field("_iconCollection", &EditProfilePanelIconSelection::_iconCollection);
    type.Field("_elementsPool", &EditProfilePanelIconSelection::_elementsPool);
}
template struct Registered<EditProfilePanelIconSelection>;
template struct Registered<UIElementsPool<EditProfilePanelIcon>>;
