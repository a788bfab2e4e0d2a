#include "game/saving/popups/UICoreBatteryOptimizationPopUp.h"
#include "engine/core/TypeBuilder.h"
#include "game/saving/CoreAppUtils.h"
#include "game/saving/popups/UIClickable.h"

void UICoreBatteryOptimizationPopUp::Wake() { closeButton->OnClick.Add(this, &UICoreBatteryOptimizationPopUp::Hide); }

void UICoreBatteryOptimizationPopUp::Hide() {
    UIPopup::Hide();
    CoreAppUtils::applicationLoaded = true;
}

void UICoreBatteryOptimizationPopUp::Describe(TypeBuilder<UICoreBatteryOptimizationPopUp>& type) {
    type.Name("Game", "Brenvik.UICoreBatteryOptimizationPopUp");
    type.Base<UIPopup>();
    type.Field("closeButton", &UICoreBatteryOptimizationPopUp::closeButton);
}
template struct Registered<UICoreBatteryOptimizationPopUp>;
