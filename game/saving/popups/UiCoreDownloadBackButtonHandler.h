#pragma once
#include "game/saving/popups/UIPopupBackHandler.h"

/// The back key of the popup that offers the hub app.
class UiCoreDownloadBackButtonHandler : public UIPopupBackHandler {

private:
    static void Describe(TypeBuilder<UiCoreDownloadBackButtonHandler>& type);
    friend TypeAccess;
};
