#include "game/castle/twins/ZDCTwinsRoomOwlMovement.h"
#include <cmath>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/castle/twins/ZDCTwinsRoomOwlArms.h"
#include "game/castle/twins/ZDCTwinsRoomOwlLegs.h"
#include "game/castle/twins/ZDCTwinsRoomOwnEye.h"
#include "game/kit/Sounds.h"

constexpr float OwlTurnsAt = -15, OwlLandsFrom = -0.1f;

void ZDCTwinsRoomOwlMovement::OnPointerDown(Object*, Vec2) {
    if (!canClick) return;
    StartSound();
    StartRoutine(MoveLeft());
}

void ZDCTwinsRoomOwlMovement::StartSound() { Kit::PlaySoundAt(*this, owlClickSound); }

Routine ZDCTwinsRoomOwlMovement::MoveLeft() {
    canClick = false;
    OwlFlightPhase();
    while (true) {
        time += Clock::FrameTime * ySpeed;
        xPos -= speed;
        yPos = std::sin(time);
        amplitude *= yPos;
        if (xPos < OwlTurnsAt) break;
        Place().SetPosition({xPos, yPos, 0});
        co_await NextFrame();
    }
    StartSound();
    co_await MoveLeft2();
}

Routine ZDCTwinsRoomOwlMovement::MoveLeft2() {
    while (true) {
        time += Clock::FrameTime * ySpeed;
        xPos += speed;
        yPos = std::sin(time) * amplitude;
        amplitude *= yPos;
        if (xPos > OwlLandsFrom) break;
        Place().SetPosition({xPos, yPos, 0});
        co_await NextFrame();
    }
    MoveBack();
}

void ZDCTwinsRoomOwlMovement::MoveBack() {
    Tweens::Start(&Owner(), {.to = Vec3{0, 0.448f, 0},
                             .ease = Ease::Linear,
                             .local = true,
                             .then = {this, &ZDCTwinsRoomOwlMovement::OwlInsleepingPhase}});
}

void ZDCTwinsRoomOwlMovement::OwlFlightPhase() {
    for (const auto& arm : arms)
        if (arm) arm->Fly();
    if (eye) eye->OpenEyes();
    if (legs) legs->Up();
}

void ZDCTwinsRoomOwlMovement::OwlInsleepingPhase() {
    for (const auto& arm : arms)
        if (arm) arm->RotateBack();
    if (eye) eye->CloseEyes();
    if (legs) legs->Down();
    canClick = true;
}

void ZDCTwinsRoomOwlMovement::Describe(TypeBuilder<ZDCTwinsRoomOwlMovement>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomOwlMovement");
    type.Base<ZDInteractive>();
    type.Field("owlClickSound", &ZDCTwinsRoomOwlMovement::owlClickSound);
    type.Field("arms", &ZDCTwinsRoomOwlMovement::arms);
    type.Field("eye", &ZDCTwinsRoomOwlMovement::eye);
    type.Field("legs", &ZDCTwinsRoomOwlMovement::legs);
    type.Method("OwlInsleepingPhase", &ZDCTwinsRoomOwlMovement::OwlInsleepingPhase);
}
template struct Registered<ZDCTwinsRoomOwlMovement>;
