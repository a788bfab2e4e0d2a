#pragma once
#include "game/saving/UIPopup.h"

class UIClickable;

/// A message whose button quits the app.
class UIPopUpMessageQuit : public UIPopup {
public:
    Ref<UIClickable> btnOk;

protected:
    void Start() override;

private:
    void Quit();

    static void Describe(TypeBuilder<UIPopUpMessageQuit>& type);
    friend TypeAccess;
};
