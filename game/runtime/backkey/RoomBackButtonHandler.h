#pragma once
#include "engine/scene/Component.h"
#include "game/runtime/backkey/IHandleBackButton.h"

/// Goes back room by room; in the start room it saves and quits.
class RoomBackButtonHandler : public Component, public IHandleBackButton {
public:
    bool HandlesBack() override { return true; }
    void HandleBackButton() override;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    static void Describe(TypeBuilder<RoomBackButtonHandler>& type);
    friend TypeAccess;
};
