#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Takes the dolls button away when the button that leads back to the title is clicked, and tells others.
class MainUIBackButtonBehaviour : public Component {
public:
    Ref<SceneObject> charactersButton;
    Ref<Button> backButton;
    Event<> OnUIBackButtonPressed;

    void HideCharactersButton();

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<MainUIBackButtonBehaviour>& type);
    friend TypeAccess;
};
