#include "game/menus/buttons/MainUIBackButtonBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

void MainUIBackButtonBehaviour::Start() {
    backButton->OnClick.Add(this, &MainUIBackButtonBehaviour::HideCharactersButton);
}

void MainUIBackButtonBehaviour::HideCharactersButton() {
    charactersButton->SetActive(false);
    OnUIBackButtonPressed.Raise();
}

void MainUIBackButtonBehaviour::Describe(TypeBuilder<MainUIBackButtonBehaviour>& type) {
    type.Name("Game", "MainUIBackButtonBehaviour");
    type.Base<Component>();
    type.Field("charactersButton", &MainUIBackButtonBehaviour::charactersButton);
    type.Field("backButton", &MainUIBackButtonBehaviour::backButton);
    type.Event("OnUIBackButtonPressed", &MainUIBackButtonBehaviour::OnUIBackButtonPressed);
    type.Method("HideCharactersButton", &MainUIBackButtonBehaviour::HideCharactersButton);
}
template struct Registered<MainUIBackButtonBehaviour>;
