#pragma once
#include <array>
#include <box2d/b2_collision.h>
#include <cmath>
#include <vector>
#include "engine/physics/search/ColliderEntry.h"

namespace engine {

/// Finds the colliders whose boxes touch a box. It is a spatial hash over x alone, because rooms are wide and low:
/// each column of one unit has a bucket (a `Row`), shared with the columns a multiple of `Count` away.
class BroadPhase {
public:
    void Add(ColliderEntry& entry);  // by its box and layer; it gets a leaf
    void Remove(ColliderEntry& entry);

    /// Calls `each(ColliderEntry&)` once for everything on these layers whose box touches this one.
    template <class F> void Find(const b2AABB& box, LayerMask mask, F each) const {
        auto scan = [&](const Row& row, auto isHere) {
            for (const Leaf& leaf : row) {  // `&`, not `&&`: one branch instead of five unpredictable ones
                bool touches = (leaf.left <= box.upperBound.x) & (leaf.right >= box.lowerBound.x) &
                               (leaf.bottom <= box.upperBound.y) & (leaf.top >= box.lowerBound.y) &
                               ((leaf.layer & mask).bits != 0);
                if (touches && isHere(leaf)) each(*leaf.entry);
            }
        };
        auto anywhere = [](const Leaf&) { return true; };
        int first = ColumnAt(box.lowerBound.x), last = ColumnAt(box.upperBound.x);
        if (last - first >= Count) return scan(all, anywhere);
        for (int column = first; column <= last; ++column)  // what stands in several is met in the first of them
            scan(rows[column & (Count - 1)], [&](const Leaf& leaf) { return column == std::max(leaf.first, first); });
        scan(wide, anywhere);
    }

private:
    struct Leaf {
        float left, right, bottom, top;
        LayerMask layer;
        int first;  // the first column it stands in
        ColliderEntry* entry;
    };
    using Row = std::vector<Leaf>;
    static constexpr int Count = 4096, Widest = 64;

    static int ColumnAt(float x) { return static_cast<int>(std::floor(std::min(std::max(x, -1e9f), 1e9f))); }
    template <class F> void InEachRow(const Leaf& leaf, F use);

    std::array<Row, Count> rows;
    Row wide;  // what would stand in too many columns
    Row all;
};

}
