#include "game/fairy/tree/ZDCFairyTreeEgg.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyTreeEgg::OnPointerDown(Object*, Vec2) {
    Kit::PlayEffect(psPos);
    ac.Play(*this, sound);
    Kit::Enable(Owner().Get<SpriteRenderer>(), false);
    Kit::Show(crackedegg);
    Kit::Show(bird);
    SetCollider(false);
}

void ZDCFairyTreeEgg::Describe(TypeBuilder<ZDCFairyTreeEgg>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeEgg");
    type.Base<ZDInteractive>();
    type.Field("bird", &ZDCFairyTreeEgg::bird);
    type.Field("crackedegg", &ZDCFairyTreeEgg::crackedegg);
    type.Field("psPos", &ZDCFairyTreeEgg::psPos);
    type.Field("sound", &ZDCFairyTreeEgg::sound);
}
template struct Registered<ZDCFairyTreeEgg>;
