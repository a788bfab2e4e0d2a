#include "game/saving/popups/ResetButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/popups/UICanvasMainScene.h"
#include "game/saving/popups/UIMathBoard.h"

void ResetButton::Wake() {
    LongPressButton::Wake();
    onPointerDown.Add(this, &ResetButton::Press);
    onPointerUp.Add(this, &ResetButton::Release);
    onLongPress.Add(this, &ResetButton::AskGrownUp);
}

void ResetButton::LateUpdate() { bar->SetScale({isHeld ? GetProgress() : 0, 1, 1}); }

void ResetButton::OnDisabled() {
    LongPressButton::OnDisabled();
    isHeld = false;
}

void ResetButton::AskGrownUp(Object*) {
    isHeld = false;
    UICanvasMainScene::Instance->screenParentalControl->Show(&ZDGameManager::Reset);
}

void ResetButton::Describe(TypeBuilder<ResetButton>& type) {
    type.Name("Game", "ResetButton");
    type.Base<LongPressButton>();
    type.Field("bar", &ResetButton::bar);
}
template struct Registered<ResetButton>;
