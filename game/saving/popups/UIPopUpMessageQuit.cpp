#include "game/saving/popups/UIPopUpMessageQuit.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "game/saving/popups/UIClickable.h"

void UIPopUpMessageQuit::Start() { btnOk->OnClick.Add(this, &UIPopUpMessageQuit::Quit); }
void UIPopUpMessageQuit::Quit() { App::Quit(); }

void UIPopUpMessageQuit::Describe(TypeBuilder<UIPopUpMessageQuit>& type) {
    type.Name("Game", "Brenvik.UIPopUpMessageQuit");
    type.Base<UIPopup>();
    type.Field("btnOk", &UIPopUpMessageQuit::btnOk);
}
template struct Registered<UIPopUpMessageQuit>;
