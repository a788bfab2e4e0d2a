#include "engine/scene/frame/Phases.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Loudspeaker.h"

namespace engine {

void Phases::AdvanceSounds() {
    auto& playing = AudioSource::playing;
    std::erase_if(playing, [](const Ref<AudioSource>& source) { return !source; });
    for (size_t i = 0; i < playing.size();) {
        AudioSource& source = *playing[i];
        source.Advance();
        if (source.IsPlaying()) ++i;  // or it has left the list
    }
}

void Phases::PlaceSounds() {
    static std::vector<Voice> voices;
    static std::vector<AudioClip::Sound> sounds;
    const Ref<AudioListener> listener = AudioListener::Current();
    for (const Ref<AudioSource>& source : AudioSource::playing) {
        if (!source || !source->clip) continue;
        AudioClip& clip = *source->clip;
        const auto gains = source->GainsFor(listener);
        const bool isHeard = gains.left > 0 || gains.right > 0;  // the tunes of other rooms run on, but need no memory
        AudioClip::Sound sound = isHeard ? clip.Ready() : clip.Decoded();
        if (!sound || sound->empty()) continue;

        Voice& voice = voices.emplace_back();
        voice.values = *sound;
        voice.channels = clip.Channels();
        voice.position = source->position * clip.Frequency();
        voice.step = std::max(0.0f, source->pitch) * clip.Frequency() / 48000.0;
        voice.loop = source->loop;
        voice.left = gains.left;
        voice.right = gains.right;
        if (source->position == 0) {  // the first stroke of a drum is not softened
            voice.lastLeft = voice.left;
            voice.lastRight = voice.right;
        }
        voice.run = source->run;
        voice.runsOut = source->IsOverAt(source->PositionAfter(1));
        sounds.push_back(std::move(sound));
    }
    Loudspeaker::Play(voices, sounds);
}

}
