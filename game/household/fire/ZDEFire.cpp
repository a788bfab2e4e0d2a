#include "game/household/fire/ZDEFire.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"

void ZDEFire::Prepare() {
    if (std::exchange(isPrepared, true)) return;
    Owner().AllBelow(particles);
    for (const Ref<ParticleSystem>& system : particles) system->size = 0;
}

void ZDEFire::FireUp() {
    if (!Owner().IsActiveInHierarchy()) return;
    Prepare();
    StopRoutines();
    StartRoutine(YFireUp());
}

Routine ZDEFire::YFireUp() {
    for (const Ref<ParticleSystem>& system : particles) system->Play();
    aud.Loop(*this, sound);
    for (float progress = 0; progress < 1;) {
        progress = Kit::Doubled(progress, 1);
        for (const Ref<ParticleSystem>& system : particles)
            system->size = fireHealth = Kit::Lerp(system->size.max, 1.f, progress);
        co_await Seconds(0.1f);
    }
    Kit::Enable(Owner().Get<BoxCollider>());
    OnFireStart.Raise(this);
}

bool ZDEFire::Lower(float step) {
    Prepare();
    for (const Ref<ParticleSystem>& system : particles) {
        if (fireHealth - extinguishSpeed <= 0) {
            PutOut();
            OnFireEnd.Raise(this);
            return false;
        }
        fireHealth -= step;
        system->size = std::max(0.f, fireHealth);
    }
    return !particles.empty();
}

void ZDEFire::PutOut() {
    StopRoutines();
    CancelCalls(&ZDEFire::RestartFire);
    for (const Ref<ParticleSystem>& system : particles) {
        system->size = 0;
        system->Stop();
    }
    Kit::Enable(Owner().Get<BoxCollider>(), false);
    aud.Stop();
}

void ZDEFire::Extinguish() {
    CancelCalls(&ZDEFire::RestartFire);
    if (Lower(extinguishSpeed) && resetFire) CallLater(&ZDEFire::RestartFire, fireresetDelay);
}

void ZDEFire::StopFire(float speed) {
    StopRoutines();
    if (fireHealth > 0) StartRoutine(YStopFire(speed));
    else PutOut();
}

Routine ZDEFire::YStopFire(float speed) {
    while (Lower(speed)) co_await Seconds(0.2f);
}

void ZDEFire::RestartFire() {
    if (fireHealth != 0) StartRoutine(YRestartFire());
}

Routine ZDEFire::YRestartFire() {
    bool isFull = particles.empty();
    while (!isFull && fireHealth > 0 && fireHealth < 1) {
        for (const Ref<ParticleSystem>& system : particles) {
            isFull = fireHealth + 0.01f >= 1;
            system->size = isFull ? 1 : fireHealth += 0.1f;
        }
        if (isFull) OnFireStart.Raise(this);
        co_await Seconds(0.1f);
    }
}

void ZDEFire::Describe(TypeBuilder<ZDEFire>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFire");
    type.Base<ZDBehaviour>();
    type.Field("fireHealth", &ZDEFire::fireHealth);
    type.Field("extinguishSpeed", &ZDEFire::extinguishSpeed);
    type.Field("smokeParticle", &ZDEFire::smokeParticle);
    type.Field("resetFire", &ZDEFire::resetFire);
    type.Field("fireresetDelay", &ZDEFire::fireresetDelay);
    type.Field("sound", &ZDEFire::sound);
    type.Event("OnFireEnd", &ZDEFire::OnFireEnd);
    type.Event("OnFireStart", &ZDEFire::OnFireStart);
    type.Method("FireUp", &ZDEFire::FireUp);
    type.Method("Extinguish", &ZDEFire::Extinguish);
    type.Method("StopFire", &ZDEFire::StopFire);
    type.Method("RestartFire", &ZDEFire::RestartFire);
    type.Method("PutOut", &ZDEFire::PutOut);
    type.Method("SetFireParent", &ZDEFire::SetFireParent);
}
template struct Registered<ZDEFire>;
