#include "game/fairy/search/ZDCFairyTailAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"

void ZDCFairyTailAnimation::PlayAnimation() {
    if (!tail) return;
    Tweens::Start(
        &tail->Owner(),
        {.kind = TweenKind::RotateTo, .to = OnlyZ(rotation), .ease = Ease::Linear, .loop = TweenLoop::PingPong});
}

void ZDCFairyTailAnimation::Describe(TypeBuilder<ZDCFairyTailAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyTailAnimation");
    type.Base<ZDCFairyMiniGameBaseAnimations>();
    type.Field("tail", &ZDCFairyTailAnimation::tail);
    type.Field("rotation", &ZDCFairyTailAnimation::rotation);
}
template struct Registered<ZDCFairyTailAnimation>;
