#include "engine/audio/AudioListener.h"
#include <vector>
#include "engine/core/TypeBuilder.h"

namespace engine {

namespace {
std::vector<Ref<AudioListener>> listeners;
}

Ref<AudioListener> AudioListener::Current() { return listeners.empty() ? nullptr : listeners.front(); }

void AudioListener::OnEnabled() { listeners.push_back(this); }

void AudioListener::OnDisabled() { std::erase(listeners, this); }

void AudioListener::Describe(TypeBuilder<AudioListener>& type) {
    type.Name("Engine", "AudioListener");
    type.Base<Component>();
}

}

template struct Registered<engine::AudioListener>;
