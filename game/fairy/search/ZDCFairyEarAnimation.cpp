#include "game/fairy/search/ZDCFairyEarAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"

void ZDCFairyEarAnimation::PlayAnimation() {
    if (ears)
        Tweens::Start(&ears->Owner(), {.kind = TweenKind::PunchScale, .to = Vec3{0, 0.2f, 0}, .loop = TweenLoop::Loop});
}

void ZDCFairyEarAnimation::Describe(TypeBuilder<ZDCFairyEarAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCFairyEarAnimation");
    type.Base<ZDCFairyMiniGameBaseAnimations>();
    type.Field("ears", &ZDCFairyEarAnimation::ears);
}
template struct Registered<ZDCFairyEarAnimation>;
