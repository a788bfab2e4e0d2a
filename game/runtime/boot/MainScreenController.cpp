#include "game/runtime/boot/MainScreenController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "game/runtime/boot/SplashAnimation.h"

void MainScreenController::Wake() {
    if (_splashAnimation) _splashAnimation->FinishedAnimation.Add(this, &MainScreenController::SetupCamera);
}
void MainScreenController::SetupCamera() { _camera->depth = 0; }
void MainScreenController::Describe(TypeBuilder<MainScreenController>& type) {
    type.Name("Game", "MainScreenController");
    type.Base<Component>();
    type.Field("_splashAnimation", &MainScreenController::_splashAnimation);
    type.Field("_camera", &MainScreenController::_camera);
}
template struct Registered<MainScreenController>;
