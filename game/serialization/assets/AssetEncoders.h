#pragma once
#include "game/serialization/fwd.h"

/// Pictures and sounds as the shared file holds them.
namespace TextureEncoder {
bool CanSerialize(const Texture& texture);
void Serialize(const Texture& texture, SerializerOutput& output);
Texture* Deserialize(SerializerInput& input);
}

namespace AudioClipEncoder {
bool CanSerialize(const AudioClip& clip);
void Serialize(AudioClip& clip, SerializerOutput& output);     // nothing when the sound cannot be loaded
AudioClip* Deserialize(SerializerInput& input);
}
