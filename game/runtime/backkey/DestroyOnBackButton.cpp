#include "game/runtime/backkey/DestroyOnBackButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/runtime/backkey/BackButtonHandler.h"

void DestroyOnBackButton::Start() { BackButtonHandler::Handler()->AddHandler(this, 2); }
void DestroyOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void DestroyOnBackButton::HandleBackButton() { Destroy(&Owner()); }
void DestroyOnBackButton::Describe(TypeBuilder<DestroyOnBackButton>& type) {
    type.Name("Game", "DestroyOnBackButton");
    type.Base<Component, IHandleBackButton>();
}
template struct Registered<DestroyOnBackButton>;
