#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class GiftSystemPanel;

/// Closes the gift screen on its object with the back key.
class GiftSystemBackButtonHandler : public Component, public IHandleBackButton {
public:
    bool HandlesBack() override;
    void HandleBackButton() override;

protected:
    void Start() override;

private:
    Ref<GiftSystemPanel> _giftSystem;

    static void Describe(TypeBuilder<GiftSystemBackButtonHandler>& type);
    friend TypeAccess;
};
