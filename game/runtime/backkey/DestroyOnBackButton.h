#pragma once
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

/// Closes a popup by destroying it.
class DestroyOnBackButton : public Component, public IHandleBackButton {
public:
    bool HandlesBack() override { return true; }
    void HandleBackButton() override;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    static void Describe(TypeBuilder<DestroyOnBackButton>& type);
    friend TypeAccess;
};
