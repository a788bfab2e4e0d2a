#include "engine/core/Log.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/runtime/light/ZDLight.h"
#include "game/runtime/light/ZDLightArea.h"
#include "game/runtime/light/ZDLightingController.h"
#include "game/runtime/light/ZDLightingSecondaryLayer.h"
#include "tests/engine/render/Stage.h"

/// A room with a light camera inside the main one, as scenes have it.
class Lighting : public engine::tests::Stage {
protected:
    std::vector<std::string> errors;

    Lighting() {
        Log::OnLine.Add(&hearing, &Hearing::Hear);
        hearing.errors = &errors;
        camera.cullingMask = ~LayerMask::Of(PhysicsLayer::Light);
        camera.Owner().Add<ZDLightingController>();
        SceneObject& light = SceneObject::Create("LightCamera", &camera.Owner());
        light.Add<engine::Camera>();
        light.Add<ZDLightingSecondaryLayer>().lightLayers = LayerMask::Of(PhysicsLayer::Light);
        for (int i = 0; i < 40; ++i) {
            float c = static_cast<float>(i) / 39;
            Put({c, 1 - c, c * c, 1}, {static_cast<float>(i) / 2 - 9.75f, 0}, {0.5f, 10});
        }
        for (int i = 0; i < 4; ++i) {
            FrameLoop::Step(1);
            std::unique_ptr<Texture> picture(Screen::Capture());
            EXPECT_EQ(picture->PixelAt(0, 50).g, 1) << "lit from the first picture on";
        }
    }
    ~Lighting() override { Log::OnLine.RemoveAllListeners(); }

    ZDLightArea& Area(std::vector<Vec2> outline, float level) {
        SceneObject& object = SceneObject::Create("Darkness");
        object.SetActive(false);
        object.SetLayer(PhysicsLayer::Light);
        object.Add<PolygonCollider>().SetPaths({outline});
        auto& area = object.Add<ZDLightArea>();
        area.value = level;
        area.darkColor = {0, 0, 0, 1};
        object.SetActive(true);
        return area;
    }

    static std::vector<std::byte> Picture() {
        Phases::Draw(true);
        std::unique_ptr<Texture> picture(Screen::Capture());
        return {picture->Bytes().begin(), picture->Bytes().end()};
    }

private:
    struct Hearing : Tracked {
        std::vector<std::string>* errors;
        void Hear(const LogLine& line) {
            if (line.level >= LogLine::Level::Error) errors->push_back(line.text);
        }
    } hearing;
};

TEST_F(Lighting, AFullyLitRoomLooksAsWithoutLight) {
    auto unlit = Picture();
    ZDLightArea& area = Area({{-10, -5}, {10, -5}, {10, 5}, {-10, 5}}, 1);
    EXPECT_EQ(Picture(), unlit);
    area.SetValue(0.5f);
    ExpectNear(See({9.75f, 0}), {0.5f, 0, 0.5f, 1});
    area.SetValue(0);
    ExpectNear(See({9.75f, 0}), {0, 0, 0, 1});

    SceneObject& lamp = SceneObject::Create("Lamp");
    lamp.SetActive(false);
    lamp.SetLayer(PhysicsLayer::Light);
    auto& renderer = lamp.Add<SpriteRenderer>();
    renderer.sprite = Block({1, 1, 1, 1}, {2, 2});
    renderer.sortingOrder = 1;
    auto& light = lamp.Add<ZDLight>();
    light.spriteRenderer = &renderer;
    light.SetColor({1, 0.5f, 1, 1});
    lamp.Place().SetPosition({9, 0, 0});
    lamp.SetActive(true);
    ExpectNear(See({9.75f, 0}), {1, 0, 1, 1});
    ExpectNear(See({7.75f, 0}), {0, 0, 0, 1});
    light.SwitchTheLight();
    ExpectNear(See({9.75f, 0}), {0, 0, 0, 1});
}

/// Bars beside a narrow room, a closer look: the light stays where the lamps are, from the first picture on.
TEST_F(Lighting, FollowsTheView) {
    Area({{0, -5}, {10, -5}, {10, 5}, {0, 5}}, 0);
    See({0, 0});
    camera.SetViewport({0.25f, 0, 0.5f, 1});
    camera.SetOrthographicSize(2.5f);
    Phases::Draw(true);
    std::unique_ptr<Texture> picture(Screen::Capture());
    EXPECT_GT(picture->PixelAt(98, 50).r, 0.4f);
    EXPECT_EQ(picture->PixelAt(101, 50).r, 0);
    EXPECT_EQ(picture->PixelAt(10, 50), Color(0, 0, 0, 1)) << "the bar stays black";
}

TEST_F(Lighting, WorldColour) {
    auto* controller = ZDLightingController::Instance.Get();
    EXPECT_EQ(controller->WorldColor(), Color(1, 1, 1, 1));
    controller->SetWorldColor({1, 0.5f, 0, 0.3f});
    EXPECT_EQ(ZDLightingSecondaryLayer::Instance->LightRenderingCamera()->background, Color(0.125f, 0.0625f, 0, 1));
    EXPECT_EQ(controller->WorldColor(), Color(1, 0.5f, 0, 1));
    ExpectNear(See({9.75f, 0}), {1, 0, 0, 1});
}

TEST_F(Lighting, ALightAnswersItsSwitch) {
    SceneObject& lamp = SceneObject::Create("Lamp");
    lamp.SetActive(false);
    auto& light = lamp.Add<ZDLight>();
    light.spriteRenderer = &lamp.Add<SpriteRenderer>();
    lamp.SetActive(true);
    EXPECT_TRUE(light.Active());
    static std::string heard;
    heard.clear();
    light.switchedOn.Add(+[] { heard += "on "; });
    light.switchedOff.Add(+[] { heard += "off "; });
    light.switched.Add(+[](bool active) { heard += active ? "lit " : "dark "; });
    light.SwitchTheLight();
    EXPECT_FALSE(light.spriteRenderer->IsEnabled());
    light.SwitchTheLight();
    light.SwitchTheLight(false);
    EXPECT_EQ(heard, "on off dark on off lit ");
    light.SetColor({1, 1, 1, 0.5f});
    EXPECT_EQ(light.spriteRenderer->color, Color(0.125f, 0.125f, 0.125f, 0.5f));
    EXPECT_EQ(light.color(), Color(1, 1, 1, 0.5f));

    light.spriteRenderer = nullptr;
    EXPECT_TRUE(errors.empty());
    light.SetActive(true);
    EXPECT_TRUE(light.Active());
    EXPECT_EQ(light.color(), Color(1, 1, 1, 1));
    EXPECT_EQ(errors, std::vector<std::string>(2, "SpriteRenderer not defined!"));
}

TEST_F(Lighting, LevelsOfAnArea) {
    auto& area = SceneObject::Create("Area").Add<ZDLightArea>();
    EXPECT_EQ(errors, std::vector<std::string>{"No polygon to build a mesh!"});
    area.darkColor = {0, 0, 0, 1};
    for (auto [value, level] :
         {std::pair{0.f, 0.f}, {0.5f, 0.0625f}, {1.f, 0.125f}, {3.f, 0.125f}, {-2.f, 0.f}, {NAN, 0.f}}) {
        area.SetValue(value);
        EXPECT_EQ(area.GetColor(), Color(level, level, level, 1)) << value;
    }
}

TEST_F(Lighting, OutlinesBecomeTriangles) {
    struct {
        std::vector<Vec2> outline;
        std::vector<int> triangles;
    } cases[] = {{{{0, 0}, {1, 0}}, {}},
                 {{{0, 0}, {1, 0}, {0, 1}}, {1, 0, 2}},
                 {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {3, 2, 1, 1, 0, 3}},
                 {{{0, 1}, {1, 1}, {1, 0}, {0, 0}}, {0, 1, 2, 2, 3, 0}},
                 {{{0, 0}, {0.5f, 0}, {1, 0}, {1, 1}, {0, 1}}, {1, 4, 3, 3, 2, 1, 1, 0, 4}},
                 {{{0, 0}, {1, 1}, {1, 0}, {0, 1}}, {3, 2, 1}}};  // crosses itself
    for (auto& c : cases)
        EXPECT_EQ(ZDLightArea::Triangulator{c.outline}.Triangulate(), c.triangles) << c.outline.size();
}

TEST_F(Lighting, TakesItsPictureAlong) {
    Ref<RenderTarget> picture = ZDLightingSecondaryLayer::Instance->renderTexture;
    ASSERT_TRUE(picture);
    Destroy(&camera.Owner());
    FrameLoop::Step(1);
    EXPECT_FALSE(picture);
}

TEST_F(Lighting, TheInterfaceIsNeverInTheDark) {
    Area({{-10, -5}, {10, -5}, {10, 5}, {-10, 5}}, 0.5f);
    SceneObject& sheet = SceneObject::Create("Canvas");
    sheet.Add<Canvas>().camera = &camera;
    auto& button = SceneObject::Create("Button", &sheet).Add<engine::Picture>();
    button.color = {0, 1, 1, 1};
    button.Owner().Get<UIRectangle>()->SetSizeDelta({432, 432});  // 4 units
    SpriteRenderer& held = Put({1, 1, 0, 1}, {2, 0}, {2, 1});
    held.sortingLayer = 2;
    held.sortingOrder = 32001;
    FrameLoop::Step(1);

    ExpectNear(See({0, 0}), {0, 1, 1, 1});
    ExpectNear(See({9.75f, 0}), {0.5f, 0, 0.5f, 1});
    for (float x : {1.5f, 2.5f}) ExpectNear(See({x, 0}), {0.5f, 0.5f, 0, 1});  // in front of it, and still in the room
}
