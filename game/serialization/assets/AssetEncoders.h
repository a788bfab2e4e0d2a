#pragma once
#include "game/core/Engine.h"

class SerializerInput;
class SerializerOutput;

/// Pictures and sounds as the shared file holds them.
namespace TextureEncoder {
bool CanSerialize(const Texture& texture);
void Serialize(const Texture& texture, SerializerOutput& output);
Texture* Deserialize(SerializerInput& input);

/// A texture with nothing but this sprite; null when its page cannot be read.
Texture* CutOut(const Sprite* sprite);
}

namespace AudioClipEncoder {
bool CanSerialize(const AudioClip& clip);
void Serialize(AudioClip& clip, SerializerOutput& output);  // nothing when the sound cannot be loaded
AudioClip* Deserialize(SerializerInput& input);
}
