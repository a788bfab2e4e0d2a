#include "game/household/fittings/ZDCVelmiraChandelier.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCVelmiraChandelier::Start() {
    if (isOn) ShowState();
}

void ZDCVelmiraChandelier::OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    ShowState();
    Kit::PlaySoundAt(*this, isOn ? onSound : offSound);
}

void ZDCVelmiraChandelier::ShowState() {
    for (bool lit : {false, true})
        if (Transform* pictures = lightParent ? Kit::At(lightParent->Children(), lit) : nullptr)
            Kit::EachBelow<SpriteRenderer>(&pictures->Owner(), Inactive::Skip,
                                           [&](SpriteRenderer& each) { each.SetEnabled(lit == isOn); });
    if (!fireParticleParent) return;
    Kit::EachBelow<ZDEInstantiateParticleSystem>(
        &fireParticleParent->Owner(), Inactive::Skip,
        [&](ZDEInstantiateParticleSystem& flame) { isOn ? Kit::PlayEffect(&flame) : Kit::StopEffect(&flame); });
}

void ZDCVelmiraChandelier::Describe(TypeBuilder<ZDCVelmiraChandelier>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVelmiraChandelier");
    type.Base<ZDInteractive>();
    type.Field("isOn", &ZDCVelmiraChandelier::isOn);
    type.Field("lightParent", &ZDCVelmiraChandelier::lightParent);
    type.Field("fireParticleParent", &ZDCVelmiraChandelier::fireParticleParent);
    type.Field("onSound", &ZDCVelmiraChandelier::onSound);
    type.Field("offSound", &ZDCVelmiraChandelier::offSound);
}
template struct Registered<ZDCVelmiraChandelier>;
