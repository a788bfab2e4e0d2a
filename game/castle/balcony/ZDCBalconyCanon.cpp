#include "game/castle/balcony/ZDCBalconyCanon.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr int FireworksInShow = 6;
constexpr float FireworkPause = 2;

void ZDCBalconyCanon::Start() { Kit::OnTap(this, &ZDCBalconyCanon::ClickableObject_OnPointerDown); }

void ZDCBalconyCanon::ClickableObject_OnPointerDown(Object*, Vec2) {
    if (show) return;
    show = StartRoutine(PlayingAnimation());
    Kit::PlayEffect(shootEffect);
}

Routine ZDCBalconyCanon::PlayingAnimation() {
    Kit::PlaySoundAt(*this, aCCannonShot);
    MoveBarrel(-0.08f, 0.1f);
    co_await Seconds(0.2f);
    MoveBarrel(0.08f, 0.2f);
    co_await Seconds(FireworkPause);
    for (int i = 0; i < FireworksInShow; ++i) {
        Kit::PlaySoundAt(*this, aCCannonShot);
        Kit::PlayEffect(Kit::At(FireWork, i));
        co_await Seconds(FireworkPause);
    }
    Kit::PlaySoundAt(*this, aCCannonShot);
    for (int i = 0; i < FireworksInShow; ++i) Kit::RestartEffect(Kit::At(FireWork, i));
    show = {};
}

void ZDCBalconyCanon::MoveBarrel(float offset, float seconds) {
    if (thisCanon)
        Tweens::Start(thisCanon,
                      {.to = Place().WorldPosition() + Vec3{offset, 0, 0}, .time = seconds, .ease = Ease::Linear});
}

void ZDCBalconyCanon::Describe(TypeBuilder<ZDCBalconyCanon>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBalconyCanon");
    type.Base<Component>();
    type.Field("aCCannonShot", &ZDCBalconyCanon::aCCannonShot);
    type.Field("FireWork", &ZDCBalconyCanon::FireWork);
    type.Field("thisCanon", &ZDCBalconyCanon::thisCanon);
    type.Field("shootEffect", &ZDCBalconyCanon::shootEffect);
}
template struct Registered<ZDCBalconyCanon>;
