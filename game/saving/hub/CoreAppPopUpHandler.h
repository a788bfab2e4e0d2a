#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Shows and closes the two popups about the hub app. It stands on their canvas, and lasts with it.
class CoreAppPopUpHandler : public Component {
public:
    static inline Ref<CoreAppPopUpHandler> instance;

    void ShowBatteryOptimizationPopUp();
    void ShowDownloadPopUp();
    void CloseAllPopUps();

protected:
    void Wake() override { instance = this; }

private:
    static void Describe(TypeBuilder<CoreAppPopUpHandler>& type);
    friend TypeAccess;
};
