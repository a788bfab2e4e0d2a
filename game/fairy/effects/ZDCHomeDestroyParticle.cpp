#include "game/fairy/effects/ZDCHomeDestroyParticle.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"

void ZDCHomeDestroyParticle::DestroyMe(float delay) {
    if (sound) {
        Ref<ZDAudioController> voice = ZDSoundManager::Instance()->Play(sound, 1, Place());
        // Below a clickable the sound outlasts the burst.
        if (auto clickable = Owner().Above<ZDClickableObject>(); voice && clickable)
            ZDUtilities::SetParent(*voice, clickable);
        if (voice) voice->SetLockZToCamera(true);
    }
    DestroyAfter(&Owner(), delay);
}

void ZDCHomeDestroyParticle::Describe(TypeBuilder<ZDCHomeDestroyParticle>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCHomeDestroyParticle");
    type.Base<ZDBehaviour>();
    type.Field("sound", &ZDCHomeDestroyParticle::sound);
    type.Method("DestroyMe", &ZDCHomeDestroyParticle::DestroyMe);
}
template struct Registered<ZDCHomeDestroyParticle>;
