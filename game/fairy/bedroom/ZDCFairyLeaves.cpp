#include "game/fairy/bedroom/ZDCFairyLeaves.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Sounds.h"

void ZDCFairyLeaves::OnChangeBegins() {
    soundIndex = Chance().Between(0, 2);
    Kit::PlaySoundAt(*this, soundIndex == 0 ? change1 : soundIndex == 1 ? change2 : change3);
}

void ZDCFairyLeaves::Describe(TypeBuilder<ZDCFairyLeaves>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyLeaves");
    type.Base<ColorChanger>();
    type.Field("change1", &ZDCFairyLeaves::change1);
    type.Field("change2", &ZDCFairyLeaves::change2);
    type.Field("change3", &ZDCFairyLeaves::change3);
    type.Field("soundIndex", &ZDCFairyLeaves::soundIndex);
}
template struct Registered<ZDCFairyLeaves>;
