#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

/// Raises an event that designers bind, while enabled.
class BackButtonInvokeEvent : public Component, public IHandleBackButton {
public:
    Event<> OnBack;
    int Priority = 100;

    bool HandlesBack() override { return true; }
    void HandleBackButton() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void Describe(TypeBuilder<BackButtonInvokeEvent>& type);
    friend TypeAccess;
};
