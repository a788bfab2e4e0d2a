#include "game/fairy/search/ZDCFairyHedgehogAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"

void ZDCFairyHedgehogAnimation::PlayAnimation() {
    for (const Ref<SpriteRenderer>& arm : {leftArm, rightArm})
        if (arm)
            Tweens::Start(&arm->Owner(), {.kind = TweenKind::RotateTo,
                                          .to = OnlyZ(60),
                                          .time = 0.75f,
                                          .ease = Ease::Linear,
                                          .loop = TweenLoop::PingPong});
    StartRoutine(BlinkAnimation());
}

Routine ZDCFairyHedgehogAnimation::BlinkAnimation() {
    Kit::Enable(eyeLids, false);  // it may have been hidden in the middle of a blink
    for (int blink = 0; blink < 4; ++blink) {
        co_await Seconds(blink % 2 == 0 ? 0.5f : 0.3f);
        Kit::Enable(eyeLids);
        co_await Seconds(0.1f);
        Kit::Enable(eyeLids, false);
    }
}

void ZDCFairyHedgehogAnimation::Describe(TypeBuilder<ZDCFairyHedgehogAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyHedgehogAnimation");
    type.Base<ZDCFairyMiniGameBaseAnimations>();
    type.Field("eyeLids", &ZDCFairyHedgehogAnimation::eyeLids);
    type.Field("leftArm", &ZDCFairyHedgehogAnimation::leftArm);
    type.Field("rightArm", &ZDCFairyHedgehogAnimation::rightArm);
}
template struct Registered<ZDCFairyHedgehogAnimation>;
