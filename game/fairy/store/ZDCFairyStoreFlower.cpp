#include "game/fairy/store/ZDCFairyStoreFlower.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyStoreFlower::OnPointerDown(Object*, Vec2) {
    Ref<ZDEInstantiateParticleSystem> psPos = Owner().Below<ZDEInstantiateParticleSystem>();
    Kit::PlayEffect(psPos);
    ac.Play(*this, sound);
    Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>();
    if (!picture) return;
    whileBouncing = Kit::TapLock(Owner());
    Tweens::Start(
        &picture->Owner(),
        {.kind = TweenKind::PunchScale, .to = Vec3{0, 0.2f, 0}, .then = {this, &ZDCFairyStoreFlower::EnableBC2D}});
}

void ZDCFairyStoreFlower::EnableBC2D() { whileBouncing = {}; }

void ZDCFairyStoreFlower::Describe(TypeBuilder<ZDCFairyStoreFlower>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyStoreFlower");
    type.Base<ZDInteractive>();
    type.Field("sound", &ZDCFairyStoreFlower::sound);
    type.Method("EnableBC2D", &ZDCFairyStoreFlower::EnableBC2D);
}
template struct Registered<ZDCFairyStoreFlower>;
