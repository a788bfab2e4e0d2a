#include "game/runtime/backkey/CloseShelfOnBackButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/runtime/backkey/BackButtonHandler.h"

void CloseShelfOnBackButton::Start() { BackButtonHandler::Handler()->AddHandler(this, 2); }
void CloseShelfOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
bool CloseShelfOnBackButton::HandlesBack() { return Owner().Get<BottomMenu>()->IsVisible(); }
void CloseShelfOnBackButton::HandleBackButton() { Owner().Get<BottomMenu>()->HideMenu(false); }
void CloseShelfOnBackButton::Describe(TypeBuilder<CloseShelfOnBackButton>& type) {
    type.Name("Game", "CloseShelfOnBackButton");
    type.Base<Component, IHandleBackButton>();
    type.NeverSaved();
}
template struct Registered<CloseShelfOnBackButton>;
