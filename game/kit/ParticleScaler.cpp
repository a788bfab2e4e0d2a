#include "game/kit/ParticleScaler.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"

static const bool isEndChecked = ContentCheck::Add<ParticleScaler>([](ParticleScaler& effect, ContentCheck& check) {
    auto whole = effect.Owner().Get<ParticleSystem>();
    if (!whole || whole->loop) return;
    Kit::EachBelow<ParticleSystem>(&effect.Owner(), Inactive::Skip, [&](ParticleSystem& part) {
        if (part.loop) check.Report(part, "loop", "this part of the effect goes on when all others have ended");
    });
});

void ParticleScaler::Wake() { prevScale = particleScale; }

void ParticleScaler::Scale(float newScale) {
    particleScale = newScale;
    if (!(newScale > 0) || newScale == prevScale) return;
    if (alsoScaleSceneobject) Place().SetScale({newScale, newScale, newScale});
    Kit::EachBelow<ParticleSystem>(&Owner(), Inactive::Skip, [&](ParticleSystem& system) {
        system.speed = {system.speed.min * newScale, system.speed.max * newScale};
        system.size = {system.size.min * newScale, system.size.max * newScale};
        system.gravity *= newScale;
        system.velocity = {system.velocity.x * newScale, system.velocity.y * newScale, 0};
    });
    Kit::EachBelow<TrailRenderer>(&Owner(), Inactive::Skip,
                                  [&](TrailRenderer& trail) { trail.widthMultiplier *= newScale; });
    prevScale = newScale;
}

void ParticleScaler::Describe(TypeBuilder<ParticleScaler>& type) {
    type.Name("Game", "Zandrel.Extensions.ParticleScaler");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("particleScale", &ParticleScaler::particleScale);
    type.Field("alsoScaleSceneobject", &ParticleScaler::alsoScaleSceneobject);
    type.Method("Scale", &ParticleScaler::Scale);
}
template struct Registered<ParticleScaler>;
