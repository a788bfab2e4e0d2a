#pragma once
#include <array>
#include <type_traits>
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/core/objects/ZDDraggableObject.h"

namespace Kit {

/// What a held thing works on where no socket or hover region tells it: whatever `find` makes of the first object, from
/// the front, that is at the point or on the way from there. Whoever finds something is at work. Let go there, the
/// thing stays until it finds nothing more to do, or for so many seconds.
template <class F>
std::invoke_result_t<F, SceneObject&> FindWork(ZDDraggableObject& tool, Vec2 point, LayerMask mask, F find,
                                               float seconds = ZDDraggableObject::MostWorkTime, Vec2 way = {}) {
    std::array<RayHit, 32> hits;
    const int count = engine::Physics::RayAll(point, way, way.Length(), mask, hits);
    for (int i = 0; i < count; ++i)
        if (auto found = find(hits[i].collider->Owner())) {
            tool.NoteWorkBeside(seconds);
            return found;
        }
    return {};
}

}
