#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class GiftSystemPanel;
class ZDGiftItem;
class ZDInterfaceButton;

/// One bubble of the gift screen. A click shows what is inside; the next press takes it.
class GiftBubble : public Component {
public:
    Ref<SceneObject> wrapping;  // is seen until the first click

    void Offer(GiftSystemPanel& panel, ZDGiftItem* gift, int index);

private:
    Ref<GiftSystemPanel> panel;
    Ref<ZDGiftItem> gift;
    Ref<ZDInterfaceButton> button;
    std::string sound;

    void Reveal();
    void Take();

    static void Describe(TypeBuilder<GiftBubble>& type);
    friend TypeAccess;
};
