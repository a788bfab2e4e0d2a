#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class UICoreBatteryOptimizationPopUp;
class UICoreDownloadPopUp;
class UIMathBoard;
class UIPopUpMessage;
class UIPopUpMessageQuit;

/// The canvas of the popups that concern other apps and grown-ups. It outlives scenes, until a newer one replaces it.
class UICanvasMainScene : public Component {
public:
    static inline Ref<UICanvasMainScene> Instance;

    Ref<UIPopUpMessage> popUpMessage, popUpUnavailableGame;
    Ref<UIPopUpMessageQuit> popUpNoSpace;
    Ref<UIMathBoard> screenParentalControl;
    Ref<UICoreDownloadPopUp> downloadPopUp;
    Ref<UICoreBatteryOptimizationPopUp> batteryOptimizationPopUp;

    void HideAll();
    void ConnectionError();
    void GameUnavailable();

protected:
    void Wake() override;
    void OnPause(bool paused) override;

private:
    static void Describe(TypeBuilder<UICanvasMainScene>& type);
    friend TypeAccess;
};
