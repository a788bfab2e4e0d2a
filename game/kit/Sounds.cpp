#include "game/kit/Sounds.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Transform.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"

void Kit::PlaySound(AudioClip* clip, float volume) {
    if (auto sounds = ZDSoundManager::Instance()) sounds->Play(clip, volume);
}

void Kit::PlaySoundAt(const Component& place, AudioClip* clip, float volume) {
    if (auto sounds = ZDSoundManager::Instance()) sounds->Play(clip, volume, place.Place());
}
