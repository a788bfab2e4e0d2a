#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

class UIPopup;

/// Warns the player who comes to the app while the disk is full, or while the game's folder can only be read.
class CheckAvailSpaceBehaviour : public Component {
protected:
    void Start() override;
    void OnFocus(bool focused) override;

private:
    Ref<UIPopup> _popup;    // saved
    int _requiredMB = 100;  // saved
    RoutineHandle _check;
    static inline bool hasBegun = false;

    Routine YCheck();

    static void Describe(TypeBuilder<CheckAvailSpaceBehaviour>& type);
    friend TypeAccess;
};
