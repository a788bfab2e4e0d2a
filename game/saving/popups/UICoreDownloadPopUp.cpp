#include "game/saving/popups/UICoreDownloadPopUp.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/services/IStorePages.h"
#include "engine/device/services/Services.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/values/ScriptableValue.h"
#include "game/saving/popups/IParentalControl.h"
#include "game/saving/popups/UICanvasMainScene.h"
#include "game/saving/popups/UIClickable.h"

void UICoreDownloadPopUp::Wake() {
    downloadButton->OnClick.Add(this, &UICoreDownloadPopUp::Download);
    closeButton->OnClick.Add(this, &UICoreDownloadPopUp::Close);
}

void UICoreDownloadPopUp::Show() {
    UIPopup::Show();
    if (!_bannerHideHandle) _bannerHideHandle = _hideBanner->GetHandle();
}

void UICoreDownloadPopUp::Hide() {
    UIPopup::Hide();
    _bannerHideHandle = {};
}

void UICoreDownloadPopUp::Download() {
    Log::Info("CORE Download Button Pressed -> Opening Parental Control");
    UICanvasMainScene::Instance->screenParentalControl->Show(
        [hub = coreAppIdentifier->DefaultValue()] { Services::StorePages().Open(hub); });
}

void UICoreDownloadPopUp::Close() {
    Log::Info("CORE Closing Download Popup...");
    Hide();
}

void UICoreDownloadPopUp::Describe(TypeBuilder<UICoreDownloadPopUp>& type) {
    type.Name("Game", "Brenvik.UICoreDownloadPopUp");
    type.Base<UIPopup>();
    type.Field("downloadButton", &UICoreDownloadPopUp::downloadButton);
    type.Field("closeButton", &UICoreDownloadPopUp::closeButton);
    type.Field("coreAppIdentifier", &UICoreDownloadPopUp::coreAppIdentifier);
    type.Field("_hideBanner", &UICoreDownloadPopUp::_hideBanner);
}
template struct Registered<UICoreDownloadPopUp>;
