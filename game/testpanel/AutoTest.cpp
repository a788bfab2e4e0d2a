#include "game/testpanel/AutoTest.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/StartUp.h"
#include "engine/ui/Canvas.h"

// No scene names the panel, so that no scene lacks it in a release build.
static const bool isPanelBrought = StartUp::AfterFirstScene(0, [] {
    if (App::isDriven && !Device::Current().tester) return;
    if (const Ref<SceneObject> panel = Assets::Load<SceneObject>("TestPanel")) Copy(*panel).name = panel->name;
});

void AutoTest::Wake() {
    if (!App::isDevelopment || instance) {
        Owner().SetActive(false);  // or its pages would start before it is gone
        return Destroy(&Owner());
    }
    if (!Owner().Get<Canvas>()) return;
    instance = this;
    Scenes::Preserve(Owner());
}

void AutoTest::Describe(TypeBuilder<AutoTest>& type) {
    type.Name("Game", "AutoTest");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<AutoTest>;
