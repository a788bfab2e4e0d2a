#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec3.h"
#include "engine/render/Camera.h"
#include "game/core/Engine.h"

/// Where the parts of the owl's search stand on the screen, as shares of its width and height.
namespace ScreenPlace {

inline constexpr Vec2 Centre{0.5f, 0.5f}, Menu{0.5f, 1 / 6.f}, Exit{6 / 7.f, 6 / 7.f};

/// On the camera's near plane, as the camera stands now.
inline Vec3 InWorld(Vec2 place) {
    Ref<Camera> camera = Camera::Main();
    return camera->ViewportToWorld(place, camera->nearClip);
}

}
