#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class UICoreBatteryOptimizationPopUp;
class UICoreDownloadPopUp;
class UIPopUpMessage;
class UIPopUpMessageQuit;
struct IParentalControl;

/// The canvas of the popups that concern other apps and grown-ups. It outlives scenes, until a newer one replaces it.
class UICanvasMainScene : public Component {
public:
    static inline Ref<UICanvasMainScene> Instance;

    Ref<UIPopUpMessage> popUpMessage, popUpUnavailableGame;
    Ref<UIPopUpMessageQuit> popUpNoSpace;
    Ref<IParentalControl> screenParentalControl;  // before every way to a store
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
