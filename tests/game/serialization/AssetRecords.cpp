#include <gtest/gtest.h>
#include "Hex.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "game/serialization/assets/AssetEncoders.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

template <class F> static std::string Written(F write) {
    MemoryStream stream;
    SerializerOutput output(16, &stream);
    write(output);
    output.Flush();
    return ToHex(stream.bytes);
}

template <class T> static Ref<T> ReadFrom(const std::string& hex, T* (*read)(SerializerInput&)) {
    MemoryStream stream(FromHex(hex));
    SerializerInput input(16, &stream);
    Ref<T> asset = read(input);
    EXPECT_EQ(input.Left(), 0);
    return asset;
}

TEST(AssetRecords, Pictures) {
    Texture* texture = Texture::Create("t", 1, 1, PixelFormat::Bytes, false, FromHex("10 20 30 40"));
    texture->wrapV = TextureWrap::Repeat;
    std::string bytes = Written([&](auto& output) { TextureEncoder::Serialize(*texture, output); });
    EXPECT_EQ(bytes, ToHex(FromHex("02 74 00 | 01 00 01 00 | 01 | 01 00 01 | 00 | 00 | 04 00 00 00 | 10 20 30 40")));
    Ref<Texture> read = ReadFrom(bytes, TextureEncoder::Deserialize);
    EXPECT_EQ(read->wrapU, TextureWrap::Clamp);
    EXPECT_EQ(read->wrapV, TextureWrap::Repeat);
    EXPECT_TRUE(std::ranges::equal(read->Bytes(), texture->Bytes()));
}

TEST(AssetRecords, Sounds) {
    AudioClip* clip = AudioClip::Create("a", 3, 1, 8000);
    clip->Write(std::array{1.f, -1.f, 0.5f}, 0);
    std::string bytes = Written([&](auto& output) { AudioClipEncoder::Serialize(*clip, output); });
    EXPECT_EQ(bytes, ToHex(FromHex("02 61 00 | 03 00 00 00 | 01 | 40 1F 00 00 | FF 7F 01 80 FF 3F")));
    Ref<AudioClip> read = ReadFrom(bytes, AudioClipEncoder::Deserialize);
    EXPECT_EQ(read->Values(), 3);
    EXPECT_EQ(read->Frequency(), 8000);
    std::array<float, 3> samples;
    read->Read(samples, 0);
    EXPECT_EQ(samples, (std::array{1.f, -1.f, 16383 / 32767.f}));
    EXPECT_EQ(ReadFrom("", AudioClipEncoder::Deserialize), nullptr);  // it could not be loaded when it was stored
}

TEST(AssetRecords, PartsOfPages) {
    engine::Bytes pixels;
    for (int i = 0; i < 4 * 5 * 4; ++i) pixels.push_back(static_cast<std::byte>(i));
    Texture* page = Texture::Create("page", 5, 4, PixelFormat::Bytes, false, pixels);
    Texture* cut = TextureEncoder::CutOut(Sprite::Create(page, {1, 2, 2, 1}, {}));
    EXPECT_EQ(cut->Width(), 2);
    EXPECT_EQ(ToHex(engine::Bytes(cut->Bytes().begin(), cut->Bytes().end())), "2C 2D 2E 2F 30 31 32 33");
}
