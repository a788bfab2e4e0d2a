#pragma once
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

/// On the shelf: while it is open, the back key closes it before anybody leaves the room.
class CloseShelfOnBackButton : public Component, public IHandleBackButton {
public:
    bool HandlesBack() override;
    void HandleBackButton() override;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    static void Describe(TypeBuilder<CloseShelfOnBackButton>& type);
    friend TypeAccess;
};
