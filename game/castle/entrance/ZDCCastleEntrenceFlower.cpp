#include "game/castle/entrance/ZDCCastleEntrenceFlower.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"
#include "game/kit/Taps.h"

void ZDCCastleEntrenceFlower::Start() { Kit::OnTap(this, &ZDCCastleEntrenceFlower::FlowerClick_OnPointerDown); }

void ZDCCastleEntrenceFlower::FlowerClick_OnPointerDown(Object*, Vec2) {
    if (!canClick || !flower) return;
    if (++stateIndex == 4) ChangeSprite();
    else ScaleFlower();
}

Vec3 ZDCCastleEntrenceFlower::StepScale() const {
    float size = 0.4f + 0.2f * static_cast<float>(stateIndex);
    return {size, size, 1};
}

void ZDCCastleEntrenceFlower::ScaleFlower() {
    canClick = false;
    Tweens::Start(flower, {.kind = TweenKind::ScaleTo,
                           .to = StepScale(),
                           .time = 0.5f,
                           .ease = Ease::InElastic,
                           .then = {this, &ZDCCastleEntrenceFlower::CanClickNow}});
}

void ZDCCastleEntrenceFlower::ChangeSprite() { TakeUpState(4 * (spriteIndex + 1)); }

void ZDCCastleEntrenceFlower::TakeUpState(int state) {
    if (!flower) return;
    spriteIndex = Kit::Wrapped(state / 4, Kit::Count(flowerSprites) - 1);
    if (auto renderer = flower->Get<SpriteRenderer>(); renderer && !flowerSprites.empty())
        renderer->sprite = Kit::At(flowerSprites, spriteIndex);
    stateIndex = state % 4;
    flower->Place().SetScale(StepScale());
}

void ZDCCastleEntrenceFlower::Describe(TypeBuilder<ZDCCastleEntrenceFlower>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleEntrenceFlower");
    type.Base<Component>();
    type.Field("flowerSprites", &ZDCCastleEntrenceFlower::flowerSprites);
    type.Field("flower", &ZDCCastleEntrenceFlower::flower);
    type.Method("CanClickNow", &ZDCCastleEntrenceFlower::CanClickNow);
}
template struct Registered<ZDCCastleEntrenceFlower>;
