#pragma once
#include <cstdint>
#include <vector>
#include "engine/render/DrawOrder.h"
#include "engine/render/Sortable.h"

namespace engine {

/// Where a component stands in the draw order. The order is kept sorted, so a frame in which a few things
/// moved pays only for these few.
class SortedPlace {
public:
    using Kind = Sortable::Kind;

    Sortable* owner;  // none when it died before the order noticed
    int number = -1;  // in the whole order; -1: not drawn

    explicit SortedPlace(Sortable* owner) : owner(owner) {}

    void Enter();
    void Leave();
    void Abandon();  // the owner dies
    bool IsIn() const { return isIn; }

    static SortedPlace* FirstOn(const SceneObject& object);
    SortedPlace* NextOnObject() const { return nextOnObject; }
    static const SortedPlace* GroupAt(const SceneObject& object);  // to which its renderers belong
    const Sortable* PartIn(const SortedPlace* group) const;  // itself or what it belongs to, directly in the group

    /// Brings the order up to date.
    static void Refresh();
    static std::vector<DrawOrder::Entry> room, overlay;

private:
    Kind kind{};
    bool isIn = false, hasMoved = false, hasHoles = false, isUnsorted = false;
    SortedPlace* nextOnObject = nullptr;

    SortedPlace* group = nullptr;
    int index = 0;  // in the group
    uint64_t key = 0;
    int treeNumber = 0;                 // only while many are sorted
    std::vector<SortedPlace*> content;  // of a group, back to front; who leaves leaves a hole until the next refresh

    static SortedPlace roomGroup, overlayGroup;

    void Move();  // to be looked at by the next refresh
    void MoveBelow(const Transform& place);
    SortedPlace* FindGroup() const;
    static SortedPlace* GroupFrom(const Transform* place, Kind kind);
    uint64_t FindKey() const;
    bool IsInOrder() const;
    void LeaveGroup();
    void CloseHoles();
    void NumberContent(const Sortable* sheet, std::vector<DrawOrder::Entry>* entries, int& next);  // none: hidden
    static void TakeChanges();
    static void TakeOutMoved(std::vector<SortedPlace*>& homeless);
    static void PutIn(const std::vector<SortedPlace*>& homeless);
    static void NumberTree();
    static void NumberTree(const Transform& place, int& next);
    static bool IsBehind(const SortedPlace* a, const SortedPlace* b);
};

}
