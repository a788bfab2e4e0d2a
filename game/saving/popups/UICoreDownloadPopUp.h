#pragma once
#include "game/core/handles/RefCounter.h"
#include "game/saving/UIPopup.h"

class ScriptableHandle;
class ScriptableStringValue;
class UIClickable;

/// Offers the hub app. Its store page opens only behind the parental gate.
class UICoreDownloadPopUp : public UIPopup {
public:
    Ref<UIClickable> downloadButton, closeButton;
    Ref<ScriptableStringValue> coreAppIdentifier;

    void Show() override;
    void Hide() override;

protected:
    void Wake() override;

private:
    Ref<ScriptableHandle> _hideBanner;
    RefCounter::Handle _bannerHideHandle;  // held while it is shown

    void Download();
    void Close();

    static void Describe(TypeBuilder<UICoreDownloadPopUp>& type);
    friend TypeAccess;
};
