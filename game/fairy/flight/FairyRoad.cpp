#include "game/fairy/flight/FairyRoad.h"
#include <utility>
#include "engine/core/Random.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"

namespace FairyRoad {

Points Chaikin(const Points& points) {
    if (points.size() < 3) return points;
    Points cut{points.front()};
    for (size_t i = 1; i + 1 < points.size(); ++i) {
        cut.push_back(Kit::Mix(points[i - 1], points[i], 0.75f));
        cut.push_back(Kit::Mix(points[i], points[i + 1], 0.25f));
    }
    cut.push_back(points.back());
    return cut;
}

Points Smooth(const Points& corners) { return Chaikin(Chaikin(Chaikin(corners))); }

Points Wander(Vec2 start, Vec2 end, Vec2 minMaxX, Vec2 minMaxY) {
    Points corners{start};
    for (int i = 0; i < 10; ++i)
        corners.push_back({Chance().Between(minMaxX.x, minMaxX.y), Chance().Between(minMaxY.x, minMaxY.y)});
    for (int i = 0; i < 2; ++i) {
        Vec2 last = corners.back();
        corners.push_back({Chance().Between(start.x, last.x), Chance().Between(end.y, last.y)});
    }
    corners.push_back(end);
    return Smooth(corners);
}

void SetLineRendererToPoints(const Transform& flyer, const Points& points) {
    Ref<LineRenderer> line = flyer.Owner().Get<LineRenderer>();
    if (!line) return;
    line->points.clear();
    for (Vec2 point : points) line->points.push_back({point.x, point.y, 0});
}

Flight::Flight(Transform* flyer, Points road, float secondsPerPoint)
    : flyer(flyer), road(std::move(road)), framesPerPoint(Clock::Frames(secondsPerPoint)) {}

bool Flight::Step() {
    if (frame == framesPerPoint) {
        frame = 0;
        ++index;
    }
    if (!flyer || !Kit::Has(road, index)) return false;
    if (frame++ == 0) from = {flyer->WorldPosition().x, flyer->WorldPosition().y};
    Vec2 place = Kit::Mix(from, Kit::At(road, index), static_cast<float>(frame) / static_cast<float>(framesPerPoint));
    flyer->SetWorldPosition({place.x, place.y, 0});
    return true;
}

}
