#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/utilities/Rectangle.h"
#include "game/core/world/SceneSingleton.h"

/// What the game camera shows, as a rectangle in the world; sits beside that camera.
class ZDCameraBounds : public SceneSingleton<ZDCameraBounds> {
public:
    bool Shaking = false;
    float bonusHeight = 0;  // moves the upper edge, below a banner

    Ref<Camera> GameCamera();
    Rectangle Rect();  // worked out once a frame
    void Shake();
    float SteadySize();  // half the height of the view, once a shake is over
    float Tremble();     // how far a finger moves there that rests

protected:
    void Start() override;

private:
    Ref<Camera> gameCamera;
    Rectangle rect;
    int64_t frameIndex = -1;
    float shakeZoom = 0;  // what a shake has taken off the camera's size just now

    void CalculateCameraView();
    Vec2 WithoutShake(Vec2 steady, Vec2 shaken) const;
    Routine YShake();

    static void Describe(TypeBuilder<ZDCameraBounds>& type);
    friend TypeAccess;
};
