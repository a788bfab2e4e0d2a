#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

/// The winding roads, drawn by lot, on which fairies, birds and butterflies fly. All points are in the world.
namespace FairyRoad {

using Points = std::vector<Vec2>;

/// One pass of Chaikin's corner cutting: the ends stay, and each inner corner becomes two points.
Points Chaikin(const Points& points);
Points Smooth(const Points& corners);  // three passes

/// A smooth road of 98 points: from `start` criss-cross through the area, then in two steps towards `end`.
Points Wander(Vec2 start, Vec2 end, Vec2 minMaxX, Vec2 minMaxY);

void SetLineRendererToPoints(const Transform& flyer, const Points& points);  // a flyer without a line is left alone

/// Moves a flyer along a road, with the same time for each point:
///
///     for (FairyRoad::Flight flight(fairy, road, 0.2f); flight.Step();) co_await NextFrame();
class Flight {
public:
    Flight(Transform* flyer, Points road, float secondsPerPoint);

    bool Step();                         // one frame's way; false once it has arrived, or the flyer is gone
    int Index() const { return index; }  // of the point it is flying to

private:
    Ref<Transform> flyer;
    Points road;
    Vec2 from;
    int framesPerPoint, frame = 0, index = 0;
};

}
