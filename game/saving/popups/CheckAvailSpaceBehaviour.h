#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

class UIPopup;

/// Looks whenever the player comes to the app whether the disk is full or the game's folder can only be read, and warns
/// once until there was room again.
class CheckAvailSpaceBehaviour : public Component {
protected:
    void Start() override;  // the app has just come to the front
    void OnFocus(bool focused) override;

private:
    Ref<UIPopup> _popup;    // saved
    int _requiredMB = 100;  // saved
    RoutineHandle _check;
    static inline bool hasWarned = false;  // in any scene

    Routine YCheck();

    static void Describe(TypeBuilder<CheckAvailSpaceBehaviour>& type);
    friend TypeAccess;
};
