#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SplashAnimation;

/// Brings the main camera back to its place when the splash is over.
class MainScreenController : public Component {
public:
    void SetupCamera();

protected:
    void Wake() override;

private:
    Ref<SplashAnimation> _splashAnimation;  // saved
    Ref<Camera> _camera;                    // saved

    static void Describe(TypeBuilder<MainScreenController>& type);
    friend TypeAccess;
};
