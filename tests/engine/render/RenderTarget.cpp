#include "engine/render/RenderTarget.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "engine/render/files/Png.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class RenderTarget : public Stage {
protected:
    static Color PixelOf(const engine::RenderTarget& target, int x, int y) {
        std::unique_ptr<Texture> picture(target.Read());
        return picture->PixelAt(x, y);
    }
};

TEST_F(RenderTarget, PacksPicturesAsTheyAre) {
    auto* page = engine::RenderTarget::Create(16, 8);
    Color32 bytes[] = {{10, 20, 30, 40}, {0, 0, 0, 0}, {255, 255, 255, 255}, {1, 2, 3, 4}};
    auto* loose = Texture::Create("loose", 2, 2, PixelFormat::Bytes, false, std::as_bytes(std::span(bytes)));
    Material* copy = Material::Create("Hidden/AtlasShader");
    copy->SetTexture(Material::Property("_MainTex"), {loose});
    Painter painter(*page, {0, 8, 16, -8});  // pixels, y down
    painter.Clear({0, 0, 0, 0});
    painter.Quad({{3, 5}, {5, 5}, {3, 3}, {5, 3}}, {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, *copy, {1, 1, 1, 1});

    auto* final = Texture::Create("page", 16, 8, PixelFormat::Bytes, false, {});
    page->CopyTo(*final);
    EXPECT_FALSE(final->IsReadable());
    DestroyNow(loose);

    std::unique_ptr<Texture> picture(page->Read());
    ASSERT_TRUE(picture->IsReadable());
    auto at = [&](int x, int y) { return reinterpret_cast<const Color32*>(picture->Bytes().data())[y * 16 + x]; };
    EXPECT_EQ(at(3, 3), bytes[0]);
    EXPECT_EQ(at(4, 4), bytes[3]);
    EXPECT_EQ(at(3, 4), bytes[2]);
    EXPECT_EQ(at(2, 3), Color32());
    auto& renderer = Put({1, 1, 1, 1}, {0, 0});
    renderer.sprite = Sprite::Create(final, {3, 4, 1, 1}, {0.5f, 0.5f}, 0.5f);
    ExpectNear(See({0, 0}), {1, 1, 1, 1}, 0.06f);  // one texel, smoothed
}

TEST_F(RenderTarget, HalfFloatsHoldTheFinestLight) {
    auto* light = engine::RenderTarget::Create(2, 2, PixelFormat::HalfFloats);
    light->Clear({0.125f, 0.0625f, 3, 1}, {0, 0, 2, 2});
    EXPECT_EQ(PixelOf(*light, 1, 1), Color(0.125f, 0.0625f, 3, 1));
}

TEST_F(RenderTarget, ShowsNothingOfItselfWhileItIsDrawnInto) {
    auto* mirror = engine::RenderTarget::Create(20, 10);
    auto& renderer = Put({1, 1, 1, 1}, {0, 0}, {20, 10});
    renderer.sprite = Sprite::Create(mirror, {0, 0, 20, 10}, {10, 5}, 1);
    camera.SetTarget(mirror);
    camera.background = {0, 1, 0, 1};
    camera.Render();
    ExpectNear(PixelOf(*mirror, 10, 5), {0, 1, 0, 1});
}

TEST_F(RenderTarget, PngFilesHoldPlainColours) {
    Color32 bytes[] = {{128, 0, 0, 128}, {0, 0, 0, 0}, {0, 255, 0, 255}, {0, 0, 64, 64}};
    std::unique_ptr<Texture> picture(
        Texture::Create("", 2, 2, PixelFormat::Bytes, false, std::as_bytes(std::span(bytes))));
    ExpectNear(picture->PixelAt(0, 0), {1, 0, 0, 0.5f});
    Png::Pixels back = Png::Read(Png::Write(*picture));
    EXPECT_EQ(back.width, 2);
    EXPECT_TRUE(std::ranges::equal(back.bytes, picture->Bytes()));
    const PixelBox parts[] = {{1, 0, 2, 2}, {0, 1, 2, 2}, {1, 1, 2, 2}};
    const std::vector<Bytes> cut = Png::ReadParts(Png::Write(*picture), parts);
    const std::vector<std::vector<size_t>> pixels = {{1, 3}, {2, 3}, {3}};
    ASSERT_EQ(cut.size(), pixels.size());
    for (size_t part = 0; part < cut.size(); ++part)
        for (size_t i = 0; i < pixels[part].size(); ++i)
            EXPECT_EQ(std::memcmp(&cut[part].at(4 * i), &bytes[pixels[part][i]], 4), 0) << part << " " << i;
    const PixelBox beside[] = {{1, 1, 3, 2}};
    EXPECT_THROW(Png::ReadParts(Png::Write(*picture), beside), std::runtime_error);
    const Png::Pixels shrunk = Png::ReadShrunk(Png::Write(*picture), 2);
    EXPECT_EQ(shrunk.bytes, (Bytes{std::byte{32}, std::byte{64}, std::byte{16}, std::byte{112}}));
    Bytes damaged = Png::Write(*picture);
    damaged.resize(damaged.size() / 2);
    EXPECT_THROW(Png::Read(damaged), std::runtime_error);
    EXPECT_THROW(Png::ReadShrunk(damaged, 2), std::runtime_error);
    EXPECT_THROW(Png::ReadParts(damaged, parts), std::runtime_error);
    EXPECT_EQ(Png::ReadSize({}).width, 0);
}

}
