#pragma once
#include <box2d/b2_body.h>
#include "engine/core/math/Vec2.h"
#include "engine/physics/Body.h"

namespace engine {

/// A body as Box2D knows it, with its pose on both sides after the last step. When the scene's pose differs from
/// that now, game code has moved the object, and Box2D follows.
struct BodyTwin {
    b2Body* body = nullptr;
    b2Vec2 simulatedPosition{0, 0};
    float simulatedAngle = 0;  // radians
    Vec2 scenePosition;
    float sceneAngle = 0;  // radians
    bool wasAwake = true;
    bool hasTurned = false;     // in the last step
    int slowSteps = 0;          // steps in a row in which it was awake but hardly moved
    bool awaitsWeight = false;  // is among the bodies whose mass is worked out before the next step
};

}
