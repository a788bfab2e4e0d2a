#pragma once
#include "game/saving/UIPopup.h"

class UIClickable;

/// A message that its button closes.
class UIPopUpMessage : public UIPopup {
public:
    Ref<UIClickable> btnOk;  // may be none

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<UIPopUpMessage>& type);
    friend TypeAccess;
};
