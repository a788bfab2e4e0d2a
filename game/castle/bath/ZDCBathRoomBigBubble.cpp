#include "game/castle/bath/ZDCBathRoomBigBubble.h"
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"

constexpr float BubbleCeiling = 10;

void ZDCBathRoomBigBubble::OnPointerDown(Object*, Vec2) { Destroy(&Owner()); }

void ZDCBathRoomBigBubble::StartAnimation() { StartRoutine(ZigZacAnimation()); }

Routine ZDCBathRoomBigBubble::ZigZacAnimation() {
    auto time = static_cast<float>(Chance().Between(-1, 0));
    float speed = Chance().Between(0.06f, 0.13f);  // in units a frame
    auto ySpeed = static_cast<float>(Chance().Between(1, 4));
    float amplitude = Chance().Between(0.45f, 1.f);
    float column = WorldPositionX(), yPoz = WorldPositionY();
    while (true) {
        co_await EndOfFrame();
        if (yPoz > BubbleCeiling) break;
        time += ySpeed * Clock::FrameTime;
        yPoz += speed;
        Place().SetWorldPosition({column + amplitude * std::sin(time), yPoz, 0});
    }
    Destroy(&Owner());
}

void ZDCBathRoomBigBubble::Describe(TypeBuilder<ZDCBathRoomBigBubble>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomBigBubble");
    type.Base<ZDInteractive>();
    type.Method("StartAnimation", &ZDCBathRoomBigBubble::StartAnimation);
}
template struct Registered<ZDCBathRoomBigBubble>;
