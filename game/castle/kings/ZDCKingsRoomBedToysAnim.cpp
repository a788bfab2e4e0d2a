#include "game/castle/kings/ZDCKingsRoomBedToysAnim.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"

void ZDCKingsRoomBedToysAnim::Start() { initialPosition = WorldPosition3(); }

void ZDCKingsRoomBedToysAnim::PlayAnimation() {
    Tweens::Start(&Owner(), {.to = initialPosition + Vec3{0, 0.1f, -0.01f},
                             .speed = 0.5f,
                             .ease = Ease::Linear,
                             .loop = TweenLoop::PingPong});
}

void ZDCKingsRoomBedToysAnim::StopAnimation() {
    Tweens::Stop(&Owner());
    Tweens::Start(&Owner(), {.to = initialPosition, .speed = 0.5f, .ease = Ease::Linear});
}

void ZDCKingsRoomBedToysAnim::Describe(TypeBuilder<ZDCKingsRoomBedToysAnim>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingsRoomBedToysAnim");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCKingsRoomBedToysAnim>;
