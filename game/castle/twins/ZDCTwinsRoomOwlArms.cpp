#include "game/castle/twins/ZDCTwinsRoomOwlArms.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Children.h"
#include "game/kit/Objects.h"

void ZDCTwinsRoomOwlArms::Start() {
    down = Kit::ChildAt(Owner(), 0);
    up = Kit::ChildAt(Owner(), 1);
}

void ZDCTwinsRoomOwlArms::Fly() {
    ac.Loop(*this, ownClappingLoop);
    Spread(true);
    if (up)
        Tweens::Start(up, {.kind = TweenKind::RotateTo,
                           .to = Vec3{0, 0, isRightArm ? -30.f : 30.f},
                           .speed = 300,
                           .ease = Ease::Linear,
                           .loop = TweenLoop::PingPong,
                           .local = true});
}

void ZDCTwinsRoomOwlArms::RotateBack() {
    ac.Stop();
    Spread(false);
    if (up)
        Tweens::Start(
            up, {.kind = TweenKind::RotateTo, .to = Vec3{0, 0, 0}, .speed = 200, .ease = Ease::Linear, .local = true});
}

void ZDCTwinsRoomOwlArms::Spread(bool isSpread) {
    if (down) Kit::Enable(down->Get<SpriteRenderer>(), !isSpread);
    if (up) Kit::Enable(up->Get<SpriteRenderer>(), isSpread);
}

void ZDCTwinsRoomOwlArms::Describe(TypeBuilder<ZDCTwinsRoomOwlArms>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomOwlArms");
    type.Base<ZDBehaviour>();
    type.Field("ownClappingLoop", &ZDCTwinsRoomOwlArms::ownClappingLoop);
    type.Field("isRightArm", &ZDCTwinsRoomOwlArms::isRightArm);
}
template struct Registered<ZDCTwinsRoomOwlArms>;
