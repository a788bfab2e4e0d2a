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
}

bool RenderUtilities::IsAInFront(const SortingGroup& a, const SortingGroup& b) {
    if (ZDUtilities::IsChildOf(b, a)) return false;
    if (ZDUtilities::IsChildOf(a, b)) return true;
    int drawnA = DrawOrder::NumberOf(a), drawnB = DrawOrder::NumberOf(b);
    if (drawnA >= 0 && drawnB >= 0) return drawnA > drawnB;  // a finger gets what the eye sees

    // One of them has no picture.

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
