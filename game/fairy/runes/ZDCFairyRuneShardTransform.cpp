#include "game/fairy/runes/ZDCFairyRuneShardTransform.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

const ZDCFairyRuneShardTransform::ZDCAllowIce* ZDCFairyRuneShardTransform::CheckIce(const std::string& icename) const {
    for (const ZDCAllowIce& kind : ices)
        if (Kit::NameContains(icename, kind.allowedItems)) return &kind;
    return nullptr;
}

void ZDCFairyRuneShardTransform::OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (!CheckIce(draggable->Owner().name) || iceFigures.empty()) return;
    Ref<SpriteRenderer> shard = draggable->Owner().Below<SpriteRenderer>();
    if (!shard || shard->sprite != defaultSprite) return;
    Kit::PlayEffect(psPos);
    Kit::PlayEffect(smokePsPos);
    iceFigureIndex = Chance().Below(0, Kit::Count(iceFigures));
    shard->sprite = Kit::At(iceFigures, iceFigureIndex);
    ac.Play(*this, sound);
}

void ZDCFairyRuneShardTransform::OnRemovedObject(Object*, ZDDraggableObject* draggable) {
    if (!CheckIce(draggable->Owner().name)) return;
    Kit::StopEffect(psPos);
    Kit::StopEffect(smokePsPos);
}

void ZDCFairyRuneShardTransform::ZDCAllowIce::Describe(TypeBuilder<ZDCAllowIce>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRuneShardTransform+ZDCAllowIce");
    type.Field("allowedItems", &ZDCAllowIce::allowedItems);
}
template struct Registered<ZDCFairyRuneShardTransform::ZDCAllowIce>;

void ZDCFairyRuneShardTransform::Describe(TypeBuilder<ZDCFairyRuneShardTransform>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRuneShardTransform");
    type.Base<ZDResponse>();
    type.Field("ices", &ZDCFairyRuneShardTransform::ices);
    type.Field("iceSocket", &ZDCFairyRuneShardTransform::iceSocket);
    type.Field("iceFigures", &ZDCFairyRuneShardTransform::iceFigures);
    type.Field("iceFigureIndex", &ZDCFairyRuneShardTransform::iceFigureIndex);
    type.Field("psPos", &ZDCFairyRuneShardTransform::psPos);
    type.Field("smokePsPos", &ZDCFairyRuneShardTransform::smokePsPos);
    type.Field("defaultSprite", &ZDCFairyRuneShardTransform::defaultSprite);
    type.Field("sound", &ZDCFairyRuneShardTransform::sound);
}
template struct Registered<ZDCFairyRuneShardTransform>;
