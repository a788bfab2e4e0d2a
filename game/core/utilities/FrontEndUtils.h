#pragma once
#include "engine/core/math/Vec3.h"
#include "game/core/Engine.h"

namespace FrontEndUtils {
/// A point on the way from start to end, with z 0.
Vec3 GetInterstitialPosition(Vec3 start, Vec3 end);
Vec3 GetInterstitialPosition(Vec3 start, Vec3 end, float xDif, float yDif);
}
