#include "game/castle/kitchen/ZDCKitchenOvenButton.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void ZDCKitchenOvenButton::OnPointerDown(Object*, Vec2) {
    flag = !flag;
    SetResting(false);
}

void ZDCKitchenOvenButton::Update() {
    constexpr float degreesPerSecond = -90;
    if (!flag || !buttonToRotate) return SetResting(true);
    buttonToRotate->SetAngles(buttonToRotate->Angles() + Vec3{0, 0, degreesPerSecond * Clock::FrameTime});
}

void ZDCKitchenOvenButton::Describe(TypeBuilder<ZDCKitchenOvenButton>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKitchenOvenButton");
    type.Base<ZDInteractive>();
    type.Field("buttonToRotate", &ZDCKitchenOvenButton::buttonToRotate);
}
template struct Registered<ZDCKitchenOvenButton>;
