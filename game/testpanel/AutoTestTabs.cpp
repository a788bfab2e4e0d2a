#include "game/testpanel/AutoTestTabs.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/kit/Objects.h"

void AutoTestTabs::ToggleWindow() { Kit::Show(window, !window->IsActive()); }

void AutoTestTabs::ShowPage(int index) {
    for (int page = 0; page < std::ssize(pages); ++page) Kit::Show(pages[page], page == index);
}

void AutoTestTabs::SlideRoom(Vec3 pull) {
    constexpr float UnitsPerFrame = 0.3f;
    if (auto cameras = ZDCameraManager::Instance(); cameras && cameras->CurrentRoom())
        cameras->SetCameraXPosition(cameras->CameraTransform().WorldPosition().x + pull.x * UnitsPerFrame);
}

void AutoTestTabs::Describe(TypeBuilder<AutoTestTabs>& type) {
    type.Name("Game", "AutoTestTabs");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("window", &AutoTestTabs::window);
    type.Field("pages", &AutoTestTabs::pages);
    type.Method("ToggleWindow", &AutoTestTabs::ToggleWindow);
    type.Method("ShowPage", &AutoTestTabs::ShowPage);
    type.Method("SlideRoom", &AutoTestTabs::SlideRoom);
}
template struct Registered<AutoTestTabs>;
