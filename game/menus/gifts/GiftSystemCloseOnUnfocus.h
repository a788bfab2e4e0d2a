#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class GiftSystemPanel;

/// Closes the gift screen on its object when the game pauses.
class GiftSystemCloseOnUnfocus : public Component {
protected:
    void Start() override;

private:
    Ref<GiftSystemPanel> _giftSystem;

    void Close(Object* sender);

    static void Describe(TypeBuilder<GiftSystemCloseOnUnfocus>& type);
    friend TypeAccess;
};
