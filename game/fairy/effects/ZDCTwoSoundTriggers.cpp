#include "game/fairy/effects/ZDCTwoSoundTriggers.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"

void ZDCTwoSoundTriggers::OnPointerDown(Object*, Vec2) {
    Ref<ZDEClickObjectAnimation> frames = Owner().Get<ZDEClickObjectAnimation>();
    if (!frames) return;
    if (frames->index == 1) ac1.Play(*this, openSound);
    if (frames->index == 0) ac2.Play(*this, closeSound);
}

void ZDCTwoSoundTriggers::Describe(TypeBuilder<ZDCTwoSoundTriggers>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCTwoSoundTriggers");
    type.Base<ZDInteractive>();
    type.Field("openSound", &ZDCTwoSoundTriggers::openSound);
    type.Field("closeSound", &ZDCTwoSoundTriggers::closeSound);
}
template struct Registered<ZDCTwoSoundTriggers>;
