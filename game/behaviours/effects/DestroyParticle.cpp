#include "game/behaviours/effects/DestroyParticle.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "game/kit/Objects.h"

void DestroyParticle::OnEnabled() {
    if (!Owner().Below<ParticleSystem>()) return DestroyThis();
    if (loop) aud.Loop(*this, sound);
    else aud.Play(*this, sound);
    float longest = 0;
    Kit::EachBelow<ParticleSystem>(&Owner(), Inactive::Skip,
                                   [&](ParticleSystem& system) { longest = std::max(longest, system.duration); });
    CancelCalls(&DestroyParticle::DestroyThis);
    CallLater(&DestroyParticle::DestroyThis, longest);
}

void DestroyParticle::DestoryMe() {
    CancelCalls(&DestroyParticle::DestroyThis);
    Kit::EachBelow<ParticleSystem>(&Owner(), Inactive::Skip, [](ParticleSystem& system) {
        system.emits = false;
        system.Stop(false);
    });
    CallLater(&DestroyParticle::DestroyThis, 0.5f);
}

void DestroyParticle::DestroyThis() {
    aud.Stop();
    Destroy(&Owner());
}

void DestroyParticle::Describe(TypeBuilder<DestroyParticle>& type) {
    using Self = DestroyParticle;
    type.Name("Game", "Zandrel.Custom.DestroyParticle");
    type.Base<Component>();
    type.Field("sound", &Self::sound);
    type.Field("loop", &Self::loop);
    type.Method("DestoryMe", &Self::DestoryMe);
    type.Method("DestroyThis", &Self::DestroyThis);
}
template struct Registered<DestroyParticle>;
