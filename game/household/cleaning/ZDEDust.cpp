#include "game/household/cleaning/ZDEDust.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr float DustStepSeconds = 0.1f;

void ZDEDust::Start() {
    Fill(box);
    FillFromCildren(sprite);
    if (auto effect = Owner().Below<ZDEInstantiateParticleSystem>()) dustParticle = effect->ParticleSystem();
    if (box && !box->IsEnabled()) CallLater(&ZDEDust::Respawn, 1);
}

void ZDEDust::Dust() {
    if (infinite) return;
    Kit::Enable(box, false);
    Kit::StopShow(*this);
    if (sprite) StartRoutine(YDust());
}

void ZDEDust::Respawn() {
    Kit::StopShow(*this);
    if (sprite) StartRoutine(YRespawn());
}

Routine ZDEDust::YDust() {
    for (float done = 0; done < 1;) {
        done = Kit::Doubled(done, speed);
        sprite->color.a = 1 - Kit::Clamp01(done);
        co_await Seconds(DustStepSeconds);
    }
    CallLater(&ZDEDust::Respawn, respawnTimer);
}

Routine ZDEDust::YRespawn() {
    for (float done = 0; done < 1;) {
        done = Kit::Doubled(done, speed);
        float size = Kit::Lerp(0.1f, 1.f, done);
        sprite->color.a = Kit::Clamp01(done);
        sprite->Place().SetScale({size, size, 0});
        co_await Seconds(DustStepSeconds);
    }
    co_await NextFrame();
    Kit::Enable(box);
}

void ZDEDust::Describe(TypeBuilder<ZDEDust>& type) {
    type.Name("Game", "Zandrel.Custom.Hotel.ZDEDust");
    type.Base<ZDBehaviour>();
    type.Field("respawnTimer", &ZDEDust::respawnTimer);
    type.Field("infinite", &ZDEDust::infinite);
    type.Field("speed", &ZDEDust::speed);
    type.Method("Dust", &ZDEDust::Dust);
    type.Method("Respawn", &ZDEDust::Respawn);
}
template struct Registered<ZDEDust>;
