#include "game/saving/slots/screens/EditProfilePanelIcon.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"

void EditProfilePanelIcon::Start() { _button->OnClick.Add(this, &EditProfilePanelIcon::Click); }

void EditProfilePanelIcon::Setup(Ref<Sprite> picture, std::string key) {
    Key = std::move(key);
    Owner().name = Key;  // so that a path can name it
    _image->sprite = picture;
}

void EditProfilePanelIcon::SelectState(bool isSelected) { _selectedImage->Owner().SetActive(isSelected); }

void EditProfilePanelIcon::Describe(TypeBuilder<EditProfilePanelIcon>& type) {
    type.Name("Game", "SaveSystem.UI.EditProfilePanelIcon");
    type.Base<Component>();
    type.Field("_image", &EditProfilePanelIcon::_image);
    type.Field("_selectedImage", &EditProfilePanelIcon::_selectedImage);
    type.Field("_button", &EditProfilePanelIcon::_button);
}
template struct Registered<EditProfilePanelIcon>;
