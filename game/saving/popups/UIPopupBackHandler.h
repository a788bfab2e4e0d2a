#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class UIPopup;

/// Lets the back key close a popup while it is shown.
class UIPopupBackHandler : public Component, public IHandleBackButton {
public:
    Ref<UIPopup> Popup;
    int Priority = 100;

    bool HandlesBack() override;
    void HandleBackButton() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void Describe(TypeBuilder<UIPopupBackHandler>& type);
    friend TypeAccess;
};
