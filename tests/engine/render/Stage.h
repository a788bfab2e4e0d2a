#pragma once
#include <gtest/gtest.h>
#include <memory>
#include "engine/core/math/Color.h"
#include "engine/device/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Phases.h"

namespace engine::tests {

/// A screen of 200 × 100 pixels that shows 20 × 10 units around the origin.
class Stage : public testing::Test {
protected:
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();

    static void SetUpTestSuite() {
        static bool isOpen = (Window::Open(200, 100, true), true);
        (void)isOpen;
    }

    Stage() {
        camera.Place().SetPosition({0, 0, -32000});
        camera.isMain = true;
        camera.farClip = 64000;
    }
    ~Stage() override {
        for (Scene* scene : Scenes::Loaded())
            while (!scene->Roots().empty()) DestroyNow(scene->Roots().front());
    }

    static Sprite* Block(const Color& color, Vec2 size, Vec2 pivot = {0.5f, 0.5f}) {
        Sprite* sprite = Sprite::Create(Texture::Create(color), {0, 0, 1, 1}, pivot, 1);
        sprite->rectangle = {0, 0, size.x, size.y};  // one colour everywhere
        sprite->pivot = {size.x * pivot.x, size.y * pivot.y};
        return sprite;
    }

    static SpriteRenderer& Put(const Color& color, Vec3 place, Vec2 size = {2, 2}, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Block", parent);
        object.Place().SetPosition(place);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = Block(color, size);
        return renderer;
    }

    /// The pixel that shows this place in the world.
    static Color See(Vec2 place) {
        Phases::Draw(true);
        std::unique_ptr<Texture> picture(Screen::Capture());
        return picture->PixelAt(static_cast<int>(place.x * 10 + 100), static_cast<int>(place.y * 10 + 50));
    }

    static void ExpectNear(const Color& a, const Color& b, float tolerance = 0.006f) {
        EXPECT_NEAR(a.r, b.r, tolerance);
        EXPECT_NEAR(a.g, b.g, tolerance);
        EXPECT_NEAR(a.b, b.b, tolerance);
        EXPECT_NEAR(a.a, b.a, tolerance);
    }
};

}
