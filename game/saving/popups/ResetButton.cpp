#include "game/saving/popups/ResetButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/world/ZDGameManager.h"

void ResetButton::Wake() {
    LongPressButton::Wake();
    onPointerDown.Add(this, &ResetButton::Press);
    onPointerUp.Add(this, &ResetButton::Release);
    onLongPress.Add(this, &ResetButton::Release);
}

void ResetButton::LateUpdate() { bar->SetScale({isHeld ? GetProgress() : 0, 1, 1}); }

void ResetButton::OnDisabled() {
    LongPressButton::OnDisabled();
    isHeld = false;
}

void ResetButton::Reset() { ZDGameManager::Reset(); }

void ResetButton::Describe(TypeBuilder<ResetButton>& type) {
    type.Name("Game", "ResetButton");
    type.Base<LongPressButton>();
    type.Field("bar", &ResetButton::bar);
    type.Method("Reset", &ResetButton::Reset);
}
template struct Registered<ResetButton>;
