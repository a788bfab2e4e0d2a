#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

class UIPopup;

/// Warns of a full disk whenever the player comes to the app.
class CheckAvailSpaceBehaviour : public Component {
protected:
    void Start() override;  // the app has just come to the front
    void OnFocus(bool focused) override;

private:
    Ref<UIPopup> _popup;    // saved
    int _requiredMB = 100;  // saved
    RoutineHandle _check;

    Routine YCheck();

    static void Describe(TypeBuilder<CheckAvailSpaceBehaviour>& type);
    friend TypeAccess;
};
