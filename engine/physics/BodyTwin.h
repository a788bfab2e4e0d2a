#pragma once
#include <box2d/b2_body.h>
#include "engine/core/Vec2.h"
#include "engine/physics/Body.h"

namespace engine {

/// A body as Box2D knows it, and what both sides agreed on after the last step. Where they differ now, game
/// code had its hand in it, and that counts.
struct BodyTwin {
    b2Body* body = nullptr;
    b2Vec2 position{0, 0};  // there
    float turn = 0;
    Vec2 at;  // here
    float angle = 0;
    bool wasAwake = true, hasTurned = false;
    int slowSteps = 0;          // without speed, though awake
    bool awaitsWeight = false;  // on that list
};

}
