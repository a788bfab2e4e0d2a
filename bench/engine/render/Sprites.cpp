// Many rotated, half transparent sprites, side by side with SFML's vertex array. SFML needs a display.
#include <GLES3/gl3.h>
#include <SFML/Graphics.hpp>
#include <benchmark/benchmark.h>
#include <cmath>
#include <vector>
#include "engine/core/math/Color32.h"
#include "engine/device/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace {

constexpr int Width = 1920, Height = 1080, Count = 5000, TextureSize = 64;

struct Spot {
    float x, y, degrees;
};

std::vector<Spot> ManySpots() {
    std::vector<Spot> spots;
    uint32_t state = 12345;
    auto chance = [&state](float to) {
        state = state * 1664525 + 1013904223;
        return to * static_cast<float>(state >> 8) / 16777216.f;
    };
    for (int i = 0; i < Count; ++i) {
        float x = chance(Width), y = chance(Height);
        spots.push_back({x, y, chance(360)});
    }
    return spots;
}

void Sprites(benchmark::State& state) {
    using namespace engine;
    static bool isOpen = (Window::Open(Width, Height, true), true);
    (void)isOpen;
    SceneObject& all = SceneObject::Create("All");
    auto& camera = SceneObject::Create("Camera", &all).Add<Camera>();
    camera.SetOrthographicSize(Height / 2.f);  // one unit is one pixel
    std::vector<Color32> pixels(TextureSize * TextureSize, Color32{100, 50, 25, 128});
    Texture* texture =
        Texture::Create("half", TextureSize, TextureSize, PixelFormat::Bytes, false, std::as_bytes(std::span(pixels)));
    Sprite* sprite = Sprite::Create(texture, {0, 0, TextureSize, TextureSize}, {TextureSize / 2, TextureSize / 2}, 1);
    for (const Spot& spot : ManySpots()) {
        SceneObject& object = SceneObject::Create("Sprite", &all);
        object.Place().SetPosition({spot.x - Width / 2, spot.y - Height / 2});
        object.Place().SetAngles({0, 0, spot.degrees});
        float scale = static_cast<float>(state.range(0)) / TextureSize;
        object.Place().SetScale({scale, scale, 1});
        object.Add<SpriteRenderer>().sprite = sprite;
    }
    float side = 0.01f;  // a picture that looks the same is not drawn again
    auto draw = [&] {
        camera.Place().SetPosition({side = -side, 0});
        Screen::Draw();
        glFinish();
    };
    draw();  // the first picture makes the shaders
    for (auto _ : state) draw();
    state.counters["ms"] = Screen::LastStats().milliseconds;
    state.counters["calls"] = Screen::LastStats().drawCalls;
    DestroyNow(&all);
}
BENCHMARK(Sprites)->Arg(TextureSize)->Arg(4)->Unit(benchmark::kMillisecond)->UseRealTime();

void SpritesBySfml(benchmark::State& state) {
    sf::RenderTexture target;
    target.create(Width, Height);
    sf::Image image;
    image.create(TextureSize, TextureSize, sf::Color(200, 100, 50, 128));
    sf::Texture texture;
    texture.loadFromImage(image);
    texture.setSmooth(true);
    sf::VertexArray quads(sf::Quads);
    for (const Spot& spot : ManySpots()) {
        sf::Transform place;
        place.translate(spot.x, spot.y).rotate(spot.degrees);
        float half = static_cast<float>(state.range(0)) / 2;
        for (auto [x, y] : {std::pair{-1.f, -1.f}, {1.f, -1.f}, {1.f, 1.f}, {-1.f, 1.f}})
            quads.append({place.transformPoint(x * half, y * half),
                          sf::Vector2f((x + 1) / 2 * TextureSize, (y + 1) / 2 * TextureSize)});
    }
    auto draw = [&] {
        target.clear();
        target.draw(quads, &texture);
        target.display();
        glFinish();
    };
    draw();
    for (auto _ : state) draw();
}
BENCHMARK(SpritesBySfml)->Arg(TextureSize)->Arg(4)->Unit(benchmark::kMillisecond)->UseRealTime();

}
