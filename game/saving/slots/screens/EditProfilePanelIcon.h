#pragma once
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// One of the pictures to choose from in the profile editor.
class EditProfilePanelIcon : public Component {
public:
    Event<EditProfilePanelIcon*> Clicked;
    std::string Key;

    void Setup(Ref<Sprite> picture, std::string key);
    void SelectState(bool isSelected);

protected:
    void Start() override;

private:
    Ref<Picture> _image, _selectedImage;
    Ref<Button> _button;

    void Click() { Clicked.Raise(this); }

    static void Describe(TypeBuilder<EditProfilePanelIcon>& type);
    friend TypeAccess;
};
