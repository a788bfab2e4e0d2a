#include "game/core/resting/Hooks.h"
#include <algorithm>
#include <vector>
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
struct Hook {
    Ref<ZDDraggableObject> thing;
    Ref<Transform> place;
    Vec2 placeAt, thingAt;
    int order, layer;
};
std::vector<Hook> hooks;  // of all that fingers hold
}

void Hooks::Note(ZDDraggableObject& thing) {
    std::erase_if(hooks,
                  [&](const Hook& hook) { return !hook.thing || !hook.thing->isMoving || hook.thing == &thing; });
    Transform* place = thing.Place().Parent();
    const bool isHung = place && !RightPlace::IsOfDollOrPet(*place);  // what sticks to a face sticks there anew
    if (isHung && !thing.HaveASocketParent() && !thing.IsFalling() && thing.Physics()->Kinematic() &&
        !thing.Physics()->Floats() && !ZDPlacementCollider::Under(thing))
        hooks.push_back({&thing, place, Vec2(place->WorldPosition()), thing.WorldPosition(), thing.SortingOrder(),
                         thing.SortingLayerID()});
}

bool Hooks::HangBack(ZDDraggableObject& thing) {
    constexpr float Sway = 0.05f, Near = 0.5f;
    auto hook = std::ranges::find(hooks, &thing, [](const Hook& each) { return each.thing.Get(); });
    if (hook == hooks.end() || thing.cameByItself || thing.IsWantedBelow() ||
        (thing.WorldPosition() - hook->thingAt).Length() > Near)
        return false;
    const Ref<Transform>& place = hook->place;
    if (!place || !place->Owner().IsActiveInHierarchy() ||
        (Vec2(place->WorldPosition()) - hook->placeAt).Length() > Sway || place->Owner().Below<ZDDraggableObject>())
        return false;
    ZDUtilities::SetParentUpright(thing, place);
    thing.SetWorldPosition(hook->thingAt);
    thing.UpdateSorting(hook->order, hook->layer);
    thing.StayPut();
    return true;
}
