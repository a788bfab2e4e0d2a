#include "game/castle/twins/ZDCTwinsRoomFishTank.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/castle/twins/ZDCTwinsRoomFish.h"
#include "game/kit/Sounds.h"

void ZDCTwinsRoomFishTank::OnPointerDown(Object*, Vec2) {
    Kit::PlaySound(aquariumClick);
    for (const auto& each : fish)
        if (each) each->IncreaseSpeed();
}

void ZDCTwinsRoomFishTank::Describe(TypeBuilder<ZDCTwinsRoomFishTank>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomFishTank");
    type.Base<ZDInteractive>();
    type.Field("aquariumClick", &ZDCTwinsRoomFishTank::aquariumClick);
    type.Field("fish", &ZDCTwinsRoomFishTank::fish);
}
template struct Registered<ZDCTwinsRoomFishTank>;
