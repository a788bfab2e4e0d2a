#pragma once
#include <cstdint>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/render/order/Sortable.h"

namespace engine {

/// What is kept of a renderer's place, so that a view passes over the other rooms without a look at their things.
struct Standing {
    int layer = 0;  // of its object
    Vec2 at;
    Vec2 scale;  // how far a sprite that reaches one unit from its pivot does so along x and y; endless for others
    static Standing Of(const Renderer& renderer);
};

/// Where one renderer or group stands in the draw order: a node of the `SortingTree`, which owns it.
class SortedPlace {
public:
    using Kind = Sortable::Kind;

    Sortable* const owner;  // null for the two roots of the tree
    int number = -1;        // in the whole order; -1: not drawn

    explicit SortedPlace(Sortable* owner) : owner(owner) {}

    bool IsInTree() const { return isInTree; }
    SortedPlace* NextOnObject() const { return nextOnObject; }
    /// Its owner or the group around it, whichever stands directly in the given group; null when neither does.
    const Sortable* PartIn(const SortedPlace* outer) const;

private:
    Kind kind = Kind::Renderer;
    bool isInTree = false;
    SortedPlace* nextOnObject = nullptr;
    int movedIndex = -1;  // in the tree's list of moved places; -1: not in it

    SortedPlace* group = nullptr;
    int indexInGroup = 0;
    uint64_t key = 0;  // layer, order and depth in one number
    Standing standing;
    int treeNumber = 0;  // its object's rank in the scenes, valid only while many places are sorted at once

    std::vector<SortedPlace*> content;  // of a group, back to front; null where one left since the last refresh
    bool hasHoles = false, isUnsorted = false;

    Kind KindOfOwner() const { return owner->SortedAs(); }
    uint64_t KeyInRoom() const;
    uint64_t KeyInOverlay() const;
    void LeaveGroup();
    void CloseHoles();

    friend class SortingTree;
};

}
