#include <memory>
#include "engine/core/Type.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/render/Screen.h"
#include "game/core/camera/ZDCameraEffects.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "tests/game/Playroom.h"

namespace {
class CameraEffects : public Playroom {
protected:
    static void SetUpTestSuite() {
        Device::Current().screen = {320, 180};
        Window::Open(320, 180, true);
    }
    static void TearDownTestSuite() {
        Device::Current().screen = Device().screen;
        Window::Open(1920, 1080, true);
    }

    void SetUp() override {
        Playroom::SetUp();
        root->Place().Child("GameCamera")->Owner().Add<ZDCameraEffects>();
        Step(1);
    }

    float BrightnessAt(Vec2 world) const {
        std::unique_ptr<Texture> picture(Screen::Capture());
        Vec2 at = OnScreen(world);
        return picture->PixelAt(static_cast<int>(at.x), static_cast<int>(at.y)).r;
    }
};
}

TEST_F(CameraEffects, TheLastPictureFadesOverTheLiveRoom) {
    Vec2 center = ZDCameraManager::Instance()->GameCamera().Place().WorldPosition();
    ZDDraggableObject& thing = Thing("Thing", center.x, center.y - 2, {4, 4});
    auto& shown = SceneObject::Create("Button", root).Add<ZDUserInterface>().Owner();
    auto& hidden = SceneObject::Create("Popup", root).Add<ZDUserInterface>().Owner();
    hidden.SetActive(false);
    Step(1);
    ASSERT_EQ(BrightnessAt(center), 1);

    Call(*ZDCameraEffects::Instance(), "BeginTransition");  // as a scene does
    Step(1);
    thing.Owner().SetActive(false);
    Step(10);
    EXPECT_TRUE(ZDCameraEffects::IsTransitioning());
    EXPECT_FALSE(shown.IsActive());
    float early = BrightnessAt(center);
    Step(30);
    float late = BrightnessAt(center);
    EXPECT_LT(early, 1);
    EXPECT_LT(late, early);
    EXPECT_GT(late, 0);
    Step(40);
    EXPECT_FALSE(ZDCameraEffects::IsTransitioning());
    EXPECT_EQ(BrightnessAt(center), 0);
    EXPECT_TRUE(shown.IsActive());
    EXPECT_FALSE(hidden.IsActive());
}

TEST_F(CameraEffects, TheLastPictureKeepsItsShapeInAWindowThatChangesIts) {
    const Vec2 center = ZDCameraManager::Instance()->GameCamera().Place().WorldPosition();
    ZDDraggableObject& thing = Thing("Thing", center.x, center.y - 2, {4, 4});
    ZDCameraEffects::BeginTransition();
    Step(2);
    thing.Owner().SetActive(false);
    Window::Open(320, 135, true);
    Step(2);
    const Vec2 now = ZDCameraManager::Instance()->GameCamera().Place().WorldPosition();
    EXPECT_GT(BrightnessAt(now + Vec2{1.8f, 0}), 0);
    EXPECT_EQ(BrightnessAt(now + Vec2{2.3f, 0}), 0);
    Window::Open(320, 180, true);
}

TEST_F(CameraEffects, APauseEndsItAtOnce) {
    auto& button = SceneObject::Create("Button", root).Add<ZDUserInterface>().Owner();
    ZDCameraEffects::BeginTransition();
    Step(10);
    ASSERT_FALSE(button.IsActive());
    App::Pause();
    EXPECT_TRUE(button.IsActive());
    EXPECT_FALSE(ZDCameraEffects::Instance()->ChangesPicture());
    App::Resume();
}

TEST_F(CameraEffects, NoneInTheStartRoom) {
    ZDCameraManager::Instance()->GoToRoom("Start", 0, 0);
    ZDCameraEffects::BeginTransition();
    Step(3);
    EXPECT_FALSE(ZDCameraEffects::IsTransitioning());
}
