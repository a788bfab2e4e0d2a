#include "engine/render/CameraEffect.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Painter.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

/// Paints the picture, and something over it.
class PaintOver : public engine::CameraEffect {
public:
    Ref<Material> over;
    Color color{1, 1, 1, 1};
    int steps = 0, wanted = 0;
    bool isBroken = false;

    bool Advance() override { return ++steps == wanted; }
    bool ChangesPicture() const override { return isBroken ? throw std::runtime_error("broken") : true; }
    void Paint(Texture& picture, RenderTarget& out) override {
        Material* plain = Material::Create("Hidden/AtlasShader");
        plain->SetTexture(Material::Property("_MainTex"), {&picture});
        Fill(out, *plain, {1, 1, 1, 1});
        if (over) Fill(out, *over, color);
    }
    static void Fill(RenderTarget& out, const Material& material, const Color& color) {
        Painter(out, {0, 0, 1, 1})
            .Quad({{0, 0}, {1, 0}, {0, 1}, {1, 1}}, {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, material, color);
    }

private:
    static void Describe(TypeBuilder<PaintOver>& type) {
        type.Name("Tests", "PaintOver");
        type.Base<engine::CameraEffect>();
    }
    friend TypeAccess;
};

class CameraEffect : public Stage {
protected:
    static Material* Light(float level) {
        Color light{level, level, level, 1};
        RenderTarget* target = RenderTarget::Create(1, 1, PixelFormat::HalfFloats);
        target->Clear(light, {0, 0, 1, 1});
        Material* material = Material::Create("Particles/Multiply (Double)");
        material->SetTexture(Material::Property("_MainTex"), {target});
        return material;
    }
};

TEST_F(CameraEffect, FullLightChangesNothing) {
    for (int i = 0; i < 40; ++i) {
        float c = static_cast<float>(i) / 39;
        Put({c, 1 - c, c * c, 1}, {static_cast<float>(i) / 2 - 9.75f, 0}, {0.5f, 10});
    }
    Phases::Draw(true);
    std::unique_ptr<Texture> plain(Screen::Capture());
    camera.Owner().Add<PaintOver>().over = Light(0.125f);
    Phases::Draw(true);
    std::unique_ptr<Texture> lit(Screen::Capture());
    EXPECT_TRUE(std::ranges::equal(plain->Bytes(), lit->Bytes()));
}

TEST_F(CameraEffect, ACameraThatFailsCostsTheOthersNothing) {
    Put({1, 0, 0, 1}, {0, 0});
    auto& other = SceneObject::Create("Other").Add<Camera>();
    other.depth = 1;
    camera.Owner().Add<PaintOver>().isBroken = true;
    EXPECT_EQ(See({0, 0}).r, 1);
}

TEST_F(CameraEffect, LightDarkensAndBrightens) {
    Put({0.8f, 0.4f, 0, 1}, {0, 0});
    auto& effect = camera.Owner().Add<PaintOver>();
    for (auto [light, red, green] :
         {std::tuple{0.0625f, 0.4f, 0.2f}, {0.f, 0.f, 0.f}, {0.25f, 1.f, 0.8f}, {1.f, 1.f, 1.f}}) {
        effect.over = Light(light);
        ExpectNear(See({0, 0}), {red, green, 0, 1});
    }
}

TEST_F(CameraEffect, EachPaintsOnTheOneBefore) {
    Put({0, 0, 1, 1}, {0, 0});
    auto white = [] {
        Material* material = Material::Create("Particles/~Additive-Multiply");
        material->SetTexture(Material::Property("_MainTex"), {Texture::Create({1, 1, 1, 1})});
        return material;
    };
    auto &first = camera.Owner().Add<PaintOver>(), &second = camera.Owner().Add<PaintOver>();
    first.over = white(), first.color = {0.25f, 0, 0, 1};
    second.over = Light(0.25f);
    ExpectNear(See({0, 0}), {0.5f, 0, 1, 1});
    second.SetEnabled(false);
    ExpectNear(See({0, 0}), {0.25f, 0, 1, 1});
}

TEST_F(CameraEffect, AsksForThePictureItNeeds) {
    auto& effect = camera.Owner().Add<PaintOver>();
    effect.wanted = 3;
    auto& renderer = Put({1, 1, 1, 1}, {0, 0});
    for (int step = 1; step <= 4; ++step) {
        renderer.color = {static_cast<float>(step) / 4, 0, 0, 1};
        Phases::Draw(false);
    }
    EXPECT_EQ(effect.steps, 4);
    std::unique_ptr<Texture> last(Screen::Capture());
    EXPECT_NEAR(last->PixelAt(100, 50).r, 0.75f, 0.01f);
}

}

template struct Registered<engine::tests::PaintOver>;
