#include "engine/physics/search/BroadPhase.h"
#include <algorithm>

namespace engine {

template <class F> void BroadPhase::InEachRow(const Leaf& leaf, F use) {
    int last = ColumnAt(leaf.right);
    if (last - leaf.first >= Widest) return use(wide);
    for (int column = leaf.first; column <= last; ++column) use(rows[column & (Count - 1)]);
}

void BroadPhase::Add(ColliderEntry& entry) {
    const b2AABB& box = entry.box;
    Leaf leaf{box.lowerBound.x,
              box.upperBound.x,
              box.lowerBound.y,
              box.upperBound.y,
              LayerMask::Of(entry.layer),
              ColumnAt(box.lowerBound.x),
              &entry};
    InEachRow(leaf, [&](Row& row) { row.push_back(leaf); });
    entry.leaf = static_cast<int>(all.size());
    all.push_back(leaf);
}

void BroadPhase::Remove(ColliderEntry& entry) {
    InEachRow(all[entry.leaf], [&](Row& row) {
        *std::ranges::find(row, &entry, &Leaf::entry) = row.back();
        row.pop_back();
    });
    all[entry.leaf] = all.back();
    all[entry.leaf].entry->leaf = entry.leaf;
    all.pop_back();
    entry.leaf = -1;
}

}
