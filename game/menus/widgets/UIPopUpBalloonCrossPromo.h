#pragma once
#include <functional>
#include <string>
#include "engine/core/Ref.h"
#include "game/saving/UIPopup.h"

class UserInterfaceTranslator;

/// A popup with a message, an icon and at most one button. It springs open to half its drawn size.
class UIPopUpBalloonCrossPromo : public UIPopup {
public:
    Ref<UserInterfaceTranslator> Message;
    Ref<Button> Ok;
    Ref<Picture> icon;

    /// Both texts are keys of the translation. Only the callback of the latest call is run.
    void ShowPopup(const std::string& message, bool showOkButton, const std::string& okButtonText, Sprite* iconImage,
                   std::function<void()> okCallBack);

private:
    std::function<void()> onOk;

    void OkClicked();

    static void Describe(TypeBuilder<UIPopUpBalloonCrossPromo>& type);
    friend TypeAccess;
};
