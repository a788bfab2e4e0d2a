#include "game/kit/Sounds.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"

// What a load puts back is not heard.
static Ref<ZDSoundManager> AudibleSounds() {
    return ZDSharing::Instance().IsLoading ? nullptr : ZDSoundManager::Instance();
}

void Kit::PlaySound(AudioClip* clip, float volume) {
    if (auto sounds = AudibleSounds()) sounds->Play(clip, volume);
}

void Kit::PlaySoundAt(const Component& place, AudioClip* clip, float volume) {
    if (auto sounds = AudibleSounds()) sounds->Play(clip, volume, place.Place());
}
