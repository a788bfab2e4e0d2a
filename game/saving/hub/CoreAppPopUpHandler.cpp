#include "game/saving/hub/CoreAppPopUpHandler.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/saving/popups/UICanvasMainScene.h"
#include "game/saving/popups/UICoreBatteryOptimizationPopUp.h"
#include "game/saving/popups/UICoreDownloadPopUp.h"

void CoreAppPopUpHandler::ShowBatteryOptimizationPopUp() {
    Log::Info("CORE Battery Optimization Popup should be visible");
    UICanvasMainScene::Instance->batteryOptimizationPopUp->Show();
}

void CoreAppPopUpHandler::ShowDownloadPopUp() {
    if (!UICanvasMainScene::Instance) return;
    Log::Info("CORE Download Popup should be visible");
    UICanvasMainScene::Instance->downloadPopUp->Show();
}

void CoreAppPopUpHandler::CloseAllPopUps() {
    Log::Info("CORE All the Popups should be closed");
    UICanvasMainScene::Instance->downloadPopUp->Hide();
    UICanvasMainScene::Instance->batteryOptimizationPopUp->Hide();
}

void CoreAppPopUpHandler::Describe(TypeBuilder<CoreAppPopUpHandler>& type) {
    type.Name("Game", "CoreApp.CoreAppPopUpHandler");
    type.Base<Component>();
    type.NeverSaved();
    type.Method("ShowBatteryOptimizationPopUp", &CoreAppPopUpHandler::ShowBatteryOptimizationPopUp);
    type.Method("ShowDownloadPopUp", &CoreAppPopUpHandler::ShowDownloadPopUp);
    type.Method("CloseAllPopUps", &CoreAppPopUpHandler::CloseAllPopUps);
}
template struct Registered<CoreAppPopUpHandler>;
