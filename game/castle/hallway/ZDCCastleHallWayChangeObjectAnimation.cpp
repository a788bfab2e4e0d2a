#include "game/castle/hallway/ZDCCastleHallWayChangeObjectAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCCastleHallWayChangeObjectAnimation::Start() {
    Kit::OnTap(this, &ZDCCastleHallWayChangeObjectAnimation::ClickableObject_OnPointerDown);
}

void ZDCCastleHallWayChangeObjectAnimation::OnDisabled() {
    if (Owner().IsActiveInHierarchy()) return;
    animationDelay = {};  // the change has ended with its object
    isChanging = false;
}

void ZDCCastleHallWayChangeObjectAnimation::ClickableObject_OnPointerDown(Object*, Vec2) {
    if (!animationDelay) animationDelay = StartRoutine(ParticleSystemAnimation());
}

Routine ZDCCastleHallWayChangeObjectAnimation::ParticleSystemAnimation() {
    isChanging = true;
    Kit::PlayEffect(particleSystem);
    co_await Seconds(animationTime);
    Kit::PlaySoundAt(*this, hallWayPufEffect);
    Swap();
    co_await Seconds(coolDownTime);
    animationDelay = {};
}

void ZDCCastleHallWayChangeObjectAnimation::Swap() {
    Kit::Show(normal, isNormal);
    Kit::Show(pirate, !isNormal);
    isNormal = !isNormal;
    isChanging = false;
}

void ZDCCastleHallWayChangeObjectAnimation::Describe(TypeBuilder<ZDCCastleHallWayChangeObjectAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleHallWayChangeObjectAnimation");
    type.Base<Component>();
    type.Field("isNormal", &ZDCCastleHallWayChangeObjectAnimation::isNormal);
    type.Field("normal", &ZDCCastleHallWayChangeObjectAnimation::normal);
    type.Field("pirate", &ZDCCastleHallWayChangeObjectAnimation::pirate);
    type.Field("particleSystem", &ZDCCastleHallWayChangeObjectAnimation::particleSystem);
    type.Field("hallWayPufEffect", &ZDCCastleHallWayChangeObjectAnimation::hallWayPufEffect);
}
template struct Registered<ZDCCastleHallWayChangeObjectAnimation>;
