// What stands on a shelf has the shelf's draw order. A toy with the same one may cover it, or not, by chance.
#include <algorithm>
#include <map>
#include <tuple>
#include <vector>
#include "engine/content/ContentCheck.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/world/ZDRoom.h"

namespace {
constexpr float Headroom = 0.6f;  // above a surface: what stands on it has its order

struct Part {
    SortingGroup* group;
    Box box;
    bool isSurface;  // else it takes fingers
};

const SortingGroup* GroupAround(const SortingGroup& group) {
    for (const Transform* above = group.Place().Parent(); above; above = above->Parent())
        if (Ref<SortingGroup> outer = above->Owner().Get<SortingGroup>(); outer && outer->IsEnabled())
            return outer.Get();
    return nullptr;
}

bool Overlap(const Box& a, const Box& b) {
    constexpr float least = 0.2f;
    return std::min(a.Max().x, b.Max().x) - std::max(a.Min().x, b.Min().x) > least &&
           std::min(a.Max().y, b.Max().y) - std::max(a.Min().y, b.Min().y) > least;
}

void CheckOrders(ZDRoom& room, ContentCheck& check) {
    auto groups = room.Owner().AllBelow<SortingGroup>(Inactive::Skip);
    std::map<std::tuple<const SortingGroup*, int, int, float>, std::vector<Part>> alike;
    for (const Ref<SortingGroup>& group : groups) {
        if (!group->IsEnabled()) continue;
        const SceneObject& object = group->Owner();
        Ref<ZDPlacementCollider> surface = object.Get<ZDPlacementCollider>();
        Ref<Collider> area = surface ? surface->Collider() : object.Get<IInput>() ? object.Get<Collider>() : nullptr;
        if (!area || (surface && area->IsTrigger())) continue;
        Box box = area->Bounds();
        if (surface) box = Box::Between(box.Min(), box.Max() + Vec3{0, Headroom, 0});
        Part part{group.Get(), box, static_cast<bool>(surface)};
        auto& others =
            alike[{GroupAround(*group), group->sortingLayer, group->sortingOrder, group->Place().WorldPosition().z}];
        for (const Part& other : others)
            if (part.isSurface != other.isSurface && Overlap(part.box, other.box))
                check.Report(object, "",
                             object.name + " shares its order with " + other.group->Owner().name +
                                 ", which it overlaps");
        others.push_back(part);
    }
}

const bool areOrdersChecked = ContentCheck::Add<ZDRoom>(CheckOrders);
}
