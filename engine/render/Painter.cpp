#include "engine/render/Painter.h"
#include "engine/render/Material.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/gl/Batch.h"

namespace engine {

void Painter::Clear(const Color& color) {
    target.Clear(color, {0, 0, static_cast<float>(target.Width()), static_cast<float>(target.Height())});
}

void Painter::Quad(const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Material& material, const Color& color) {
    const MaterialTexture& picture = material.Picture();
    Vec2 places[4];
    for (int i = 0; i < 4; ++i)
        places[i] = {uv[i].x * picture.scale.x + picture.offset.x, uv[i].y * picture.scale.y + picture.offset.y};
    Batch batch({{space.Center(), 0}, space.Size() / 2}, target);
    batch.Begin({}, &material);
    batch.Quad(corners, places, picture.texture, color);
    batch.Flush();
}

void Painter::Fill(RenderTarget& target, const Material& material) {
    constexpr Vec2 corners[4] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    Painter(target, {0, 0, 1, 1}).Quad(corners, corners, material, {1, 1, 1, 1});
}

void Painter::Copy(Texture& picture, RenderTarget& target) {
    static Ref<Material> plain;
    if (!plain) plain = Material::Create("Hidden/AtlasShader");
    plain->SetTexture(Material::Property("_MainTex"), {&picture});
    Fill(target, *plain);
}

}
