#include "game/menus/gifts/GiftBubble.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/kit/Objects.h"
#include "game/menus/buttons/ZDInterfaceButton.h"
#include "game/menus/gifts/GiftSystemPanel.h"
#include "game/menus/gifts/ZDGiftItem.h"

void GiftBubble::Offer(GiftSystemPanel& onPanel, ZDGiftItem* offered, int index) {
    panel = &onPanel;
    gift = offered;
    sound = "Reveal" + std::to_string(index);
    button = Owner().Below<ZDInterfaceButton>();
    button->pointerClick.Add(this, &GiftBubble::Reveal);
}

// A bubble outlives the closing of the screen until the end of the frame, in which a second finger may still reach it.

void GiftBubble::Reveal() {
    if (!panel->IsVisible()) return;
    button->pointerDown.AddOnce(this, &GiftBubble::Take);
    Kit::Hide(wrapping);
    panel->PressedButton(*button, gift);
    ZDSoundManager::Instance()->PlayGiftSound(sound);
}

void GiftBubble::Take() {
    if (panel->IsVisible()) panel->SecondClick(*button, gift);
}

void GiftBubble::Describe(TypeBuilder<GiftBubble>& type) {
    type.Name("Game", "GiftBubble");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("wrapping", &GiftBubble::wrapping);
}
template struct Registered<GiftBubble>;
