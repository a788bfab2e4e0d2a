#include "game/menus/buttons/ZDInterfaceButton.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sound/ZDSoundManager.h"

void ZDInterfaceButton::PointerDown(const PointerEvent& event) {
    pointerId = event.finger;
    pointerDown.Raise();
}

void ZDInterfaceButton::PointerUp(const PointerEvent& event) {
    pointerId = event.finger;
    pointerUp.Raise();
}

void ZDInterfaceButton::PointerClick(const PointerEvent& event) {
    if (auto sounds = ZDSoundManager::Instance(); sounds && pressSound) sounds->Play(pressSound, 0.6f);
    pointerId = event.finger;
    pointerClick.Raise();
}

void ZDInterfaceButton::Describe(TypeBuilder<ZDInterfaceButton>& type) {
    type.Name("Game", "Zandrel.Core.ZDInterfaceButton");
    type.Base<Component, IPointerDown, IPointerUp, IPointerClick>();
    type.Field("pressSound", &ZDInterfaceButton::pressSound);
    type.Event("pointerDown", &ZDInterfaceButton::pointerDown);
    type.Event("pointerUp", &ZDInterfaceButton::pointerUp);
    type.Event("pointerClick", &ZDInterfaceButton::pointerClick);
}
template struct Registered<ZDInterfaceButton>;
