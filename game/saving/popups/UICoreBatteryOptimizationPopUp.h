#pragma once
#include "game/saving/UIPopup.h"

class UIClickable;

/// Says what to do when the hub app is installed but does not answer.
class UICoreBatteryOptimizationPopUp : public UIPopup {
public:
    Ref<UIClickable> closeButton;

    void Hide() override;  // also lets a start that waits for the hub go on

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<UICoreBatteryOptimizationPopUp>& type);
    friend TypeAccess;
};
