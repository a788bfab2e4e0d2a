#include "game/serialization/assets/AssetEncoders.h"
#include <algorithm>
#include <array>
#include <stdexcept>
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

bool TextureEncoder::CanSerialize(const Texture& texture) { return texture.IsReadable(); }

void TextureEncoder::Serialize(const Texture& texture, SerializerOutput& output) {
    output.WriteString(texture.name);
    output.WriteUInt16(static_cast<uint16_t>(texture.Width()));
    output.WriteUInt16(static_cast<uint16_t>(texture.Height()));
    output.WriteByte(static_cast<uint8_t>(texture.anisotropy));
    for (TextureWrap wrap : {texture.wrapU, texture.wrapV, texture.wrapW}) output.WriteByte(static_cast<uint8_t>(wrap));
    output.WriteByte(texture.HasMips());
    output.WriteByte(static_cast<uint8_t>(texture.Format()));
    output.WriteInt(static_cast<int32_t>(texture.Bytes().size()));
    output.WriteBytes(texture.Bytes().data(), texture.Bytes().size());
}

Texture* TextureEncoder::Deserialize(SerializerInput& input) {
    std::string name;
    input.ReadString(name);
    int width = input.ReadUInt16(), height = input.ReadUInt16();
    int anisotropy = input.ReadByte();
    std::array<TextureWrap, 3> wrap;
    for (TextureWrap& axis : wrap) axis = input.ReadByte() == 0 ? TextureWrap::Repeat : TextureWrap::Clamp;
    bool hasMips = input.ReadByte() != 0;
    auto format = static_cast<PixelFormat>(input.ReadByte());
    SerializerInput::Place end;
    if (!input.BeginReadSize(end) || format > PixelFormat::HalfFloats ||
        input.Left() != static_cast<int64_t>(Texture::BytesFor(width, height, format, hasMips)))
        throw std::runtime_error("The stored picture \"" + name + "\" is damaged");
    engine::Bytes pixels(static_cast<size_t>(input.Left()));
    input.ReadBytes(pixels.data(), pixels.size());
    Texture* texture = Texture::Create(name, width, height, format, hasMips, pixels);
    input.SetPosition(end);
    texture->anisotropy = anisotropy;
    texture->wrapU = wrap[0];
    texture->wrapV = wrap[1];
    texture->wrapW = wrap[2];
    return texture;
}

Texture* TextureEncoder::CutOut(const Sprite* sprite) {
    const Texture* page = sprite ? sprite->texture.Get() : nullptr;
    if (!page || page->Format() != PixelFormat::Bytes || !page->IsReadable()) return nullptr;
    const Rect& part = sprite->rectangle;
    auto width = static_cast<size_t>(part.width), height = static_cast<size_t>(part.height);
    engine::Bytes pixels;
    pixels.reserve(4 * width * height);
    for (size_t row = 0; row < height; ++row) {
        size_t start = 4 * ((static_cast<size_t>(part.y) + row) * static_cast<size_t>(page->Width()) +
                            static_cast<size_t>(part.x));
        auto line = page->Bytes().subspan(start, 4 * width);
        pixels.insert(pixels.end(), line.begin(), line.end());
    }
    return Texture::Create(sprite->name, static_cast<int>(width), static_cast<int>(height), PixelFormat::Bytes, false,
                           pixels);
}

bool AudioClipEncoder::CanSerialize(const AudioClip& clip) { return clip.loadType == 0 && !clip.loadInBackground; }

static constexpr int SamplesAtOnce = 4096;

void AudioClipEncoder::Serialize(AudioClip& clip, SerializerOutput& output) {
    if (!clip.LoadData()) return Log::Warning("Could not serialize " + clip.Text(), &clip);
    output.WriteString(clip.name);
    output.WriteInt(clip.Values());
    output.WriteByte(static_cast<uint8_t>(clip.Channels()));
    output.WriteInt(clip.Frequency());
    std::array<float, SamplesAtOnce> samples;
    std::array<int16_t, SamplesAtOnce> stored;
    for (int done = 0; done < clip.Values(); done += SamplesAtOnce) {
        auto part = std::span(samples).first(static_cast<size_t>(std::min(SamplesAtOnce, clip.Values() - done)));
        clip.Read(part, done);
        std::ranges::transform(part, stored.begin(), [](float sample) { return static_cast<int16_t>(sample * 32767); });
        output.WriteBytes(stored.data(), part.size() * sizeof stored[0]);
    }
    clip.UnloadData();
}

AudioClip* AudioClipEncoder::Deserialize(SerializerInput& input) {
    if (input.Left() == 0) return nullptr;  // it could not be loaded when it was to be stored
    std::string name;
    input.ReadString(name);
    int values = input.ReadInt(), channels = input.ReadByte(), frequency = input.ReadInt();
    if (values < 0 || 2 * int64_t{values} > input.Left() || channels == 0 || frequency <= 0)
        throw std::runtime_error("The stored sound \"" + name + "\" is damaged");
    AudioClip* clip = AudioClip::Create(name, values, channels, frequency);
    std::array<float, SamplesAtOnce> samples;
    for (int done = 0; done < values; done += SamplesAtOnce) {
        auto part = std::span(samples).first(static_cast<size_t>(std::min(SamplesAtOnce, values - done)));
        for (float& sample : part) sample = static_cast<float>(input.ReadInt16()) / 32767;
        clip->Write(part, done);
    }
    return clip;
}
