#include "game/characters/face/ZDEEmotions.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"

void ZDEEmotions::Describe(TypeBuilder<ZDEEmotions>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEmotions");
    type.Base<ZDInteractive>();
    type.Field("eyebrowsRenderer", &ZDEEmotions::eyebrowsRenderer);
    type.Field("cry", &ZDEEmotions::cry);
    type.Field("noseRenderer", &ZDEEmotions::noseRenderer);
    type.Field("exterior", &ZDEEmotions::exterior);
    type.Field("interior", &ZDEEmotions::interior);
    type.Field("offsetMouths", &ZDEEmotions::offsetMouths);
    type.Field("offsetEyes", &ZDEEmotions::offsetEyes);
}
template struct Registered<ZDEEmotions>;
