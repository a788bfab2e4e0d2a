#include "game/saving/popups/UICanvasMainScene.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/saving/popups/IParentalControl.h"
#include "game/saving/popups/UICoreBatteryOptimizationPopUp.h"
#include "game/saving/popups/UICoreDownloadPopUp.h"
#include "game/saving/popups/UIPopUpMessage.h"
#include "game/saving/popups/UIPopUpMessageQuit.h"

void UICanvasMainScene::Wake() {
    if (Instance) Destroy(&Instance->Owner());
    Scenes::Preserve(Owner());
    Instance = this;
    for (const Ref<ICanHide>& popup : Owner().AllBelow<ICanHide>(Inactive::Include)) popup->Hide();
}

void UICanvasMainScene::OnPause(bool paused) {
    if (paused) HideAll();
}

void UICanvasMainScene::HideAll() {
    popUpMessage->Hide();
    popUpUnavailableGame->Hide();
    popUpNoSpace->Hide();
    downloadPopUp->Hide();
    batteryOptimizationPopUp->Hide();
    screenParentalControl->Hide();
}

void UICanvasMainScene::ConnectionError() { popUpMessage->Show(); }
void UICanvasMainScene::GameUnavailable() { popUpUnavailableGame->Show(); }

void UICanvasMainScene::Describe(TypeBuilder<UICanvasMainScene>& type) {
    type.Name("Game", "Brenvik.UICanvasMainScene");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("popUpMessage", &UICanvasMainScene::popUpMessage);
    type.Field("popUpNoSpace", &UICanvasMainScene::popUpNoSpace);
    type.Field("popUpUnavailableGame", &UICanvasMainScene::popUpUnavailableGame);
    type.Field("screenParentalControl", &UICanvasMainScene::screenParentalControl);
    type.Field("downloadPopUp", &UICanvasMainScene::downloadPopUp);
    type.Field("batteryOptimizationPopUp", &UICanvasMainScene::batteryOptimizationPopUp);
    type.Method("HideAll", &UICanvasMainScene::HideAll);
    type.Method("ConnectionError", &UICanvasMainScene::ConnectionError);
    type.Method("GameUnavailable", &UICanvasMainScene::GameUnavailable);
}
template struct Registered<UICanvasMainScene>;
