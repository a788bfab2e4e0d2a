#include "game/castle/twins/ZDCTwinsRoomBigFish.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Sounds.h"

void ZDCTwinsRoomBigFish::Start() {
    for (Transform* child : Place().Children()) goToActivate.emplace_back(&child->Owner());
}

void ZDCTwinsRoomBigFish::OnPointerDown(Object*, Vec2) {
    if (canClick) StartRoutine(clickFish());
}

Routine ZDCTwinsRoomBigFish::clickFish() {
    canClick = false;
    Kit::PlaySound(twinsroomFish);
    Kit::FlipBook frames(goToActivate);
    for (int index = 1; index < frames.Count(); ++index) {
        frames.Show(index);
        co_await Seconds(0.2f);
    }
    frames.Show(0);
    canClick = true;
}

void ZDCTwinsRoomBigFish::Describe(TypeBuilder<ZDCTwinsRoomBigFish>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomBigFish");
    type.Base<ZDInteractive>();
    type.Field("twinsroomFish", &ZDCTwinsRoomBigFish::twinsroomFish);
}
template struct Registered<ZDCTwinsRoomBigFish>;
