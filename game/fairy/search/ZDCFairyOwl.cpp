#include "game/fairy/search/ZDCFairyOwl.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"

void ZDCFairyOwl::Describe(TypeBuilder<ZDCFairyOwl>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyOwl");
    type.Base<ZDBehaviour>();
    type.Field("minMaxX", &ZDCFairyOwl::minMaxX);
    type.Field("minMaxY", &ZDCFairyOwl::minMaxY);
    type.Field("feathers", &ZDCFairyOwl::feathers);
    type.Field("maxTime", &ZDCFairyOwl::maxTime);
    type.Field("roadList", &ZDCFairyOwl::roadList);
    type.Field("beginPosition", &ZDCFairyOwl::beginPosition);
    type.Field("lr", &ZDCFairyOwl::lr);
}
template struct Registered<ZDCFairyOwl>;
