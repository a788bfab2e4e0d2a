#include "game/saving/popups/UiCoreDownloadBackButtonHandler.h"
#include "engine/core/TypeBuilder.h"

void UiCoreDownloadBackButtonHandler::Describe(TypeBuilder<UiCoreDownloadBackButtonHandler>& type) {
    type.Name("Game", "Brenvik.UiCoreDownloadBackButtonHandler");
    type.Base<UIPopupBackHandler>();
}
template struct Registered<UiCoreDownloadBackButtonHandler>;
