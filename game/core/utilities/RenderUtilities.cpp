#include "game/core/utilities/RenderUtilities.h"
#include <algorithm>
#include <vector>
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
struct GroupRank {
    int order;
    float z;

    explicit GroupRank(const SortingGroup& group) : order(group.sortingOrder), z(group.Place().WorldPosition().z) {}

    // Above 0: in front of the other.
    int Against(const GroupRank& other) const {
        if (order != other.order) return order > other.order ? 1 : -1;
        return z == other.z ? 0 : z < other.z ? 1 : -1;
    }
};

// From the root down. A disabled group does not exist: its content sorts in the group above.
void CollectRanks(const SortingGroup& group, std::vector<GroupRank>& ranks) {
    static std::vector<Ref<SortingGroup>> above;
    group.Owner().AllAbove(above, Inactive::Skip);
    ranks.clear();
    for (auto each = above.rbegin(); each != above.rend(); ++each)
        if ((*each)->IsEnabled()) ranks.emplace_back(**each);
}

// Of the group, or of the nearest one around it that has a picture: the rim of a bowl is where one sees the bowl. Not
// of one around both.
int DrawnNumberOf(const SortingGroup& group, const SortingGroup& other) {
    if (const int own = DrawOrder::NumberOf(group); own >= 0) return own;
    static std::vector<Ref<SortingGroup>> around;
    group.Owner().AllAbove(around, Inactive::Skip);
    for (const Ref<SortingGroup>& each : around) {
        if (ZDUtilities::IsChildOf(other, *each)) break;
        if (const int number = DrawOrder::NumberOf(*each); number >= 0) return number;
    }
    return -1;
}
}

bool RenderUtilities::IsAInFront(const SortingGroup& a, const SortingGroup& b) {
    if (ZDUtilities::IsChildOf(b, a)) return false;
    if (ZDUtilities::IsChildOf(a, b)) return true;
    const int drawnA = DrawnNumberOf(a, b), drawnB = DrawnNumberOf(b, a);
    if (drawnA >= 0 && drawnB >= 0) return drawnA > drawnB;  // a finger gets what the eye sees

    // One of them has no picture, or only one around both.

    static std::vector<GroupRank> ofA, ofB;
    CollectRanks(a, ofA);
    CollectRanks(b, ofB);
    GroupRank ownA(a), ownB(b);
    for (size_t depth = 0; depth < std::max(ofA.size(), ofB.size()); ++depth) {
        if (depth >= ofB.size()) return ofA[depth].Against(ownB) >= 0;
        if (depth >= ofA.size()) return ownA.Against(ofB[depth]) > 0;
        if (int rank = ofA[depth].Against(ofB[depth])) return rank > 0;
    }
    return ownA.Against(ownB) > 0;
}

Transform* RenderUtilities::WholeAround(const Component& part) {
    Transform* parent = part.Place().Parent();
    Ref<SortingGroup> whole = parent ? parent->Owner().Above<SortingGroup>() : nullptr;
    return whole ? &whole->Place() : parent;
}
