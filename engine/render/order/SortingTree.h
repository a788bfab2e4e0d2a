#pragma once
#include <unordered_map>
#include <vector>
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/SortedPlace.h"
#include "engine/scene/ChangeList.h"

namespace engine {

/// All renderers in their nested groups. The tree is kept sorted, so a frame in which a few things moved pays
/// only for these few. `DrawOrder` is its public face.
class SortingTree {
public:
    static SortingTree& Get();

    SortedPlace& Add(Sortable& owner);  // outside the tree until `Enter`
    void Remove(Sortable& owner);       // frees its place
    void Enter(SortedPlace& place);
    void Leave(SortedPlace& place);
    void NoteMoved(SortedPlace& place);  // it may have to stand elsewhere

    SortedPlace* FirstOn(const SceneObject& object) const;
    const SortedPlace* GroupAt(const SceneObject& object);  // the group to which the object's renderers belong

    /// Brings the order up to date.
    void Refresh();
    const std::vector<DrawOrder::Entry>& Room() const { return room; }
    const std::vector<DrawOrder::Entry>& Overlay() const { return overlay; }
    void FindInView(std::vector<const DrawOrder::Entry*>& found, LayerMask layers, Vec2 middle, Vec2 half) const;

private:
    using Kind = SortedPlace::Kind;

    std::unordered_map<const Sortable*, SortedPlace> places;
    std::unordered_map<const SceneObject*, SortedPlace*> firstOnObject;  // null while none is in the tree
    SortedPlace roomGroup{nullptr}, overlayGroup{nullptr};
    std::vector<DrawOrder::Entry> room, overlay;
    std::vector<Standing> standings;  // of what is in the room, by number
    std::vector<float> x, scaleX;     // the same once more: side by side, many are compared at once

    ChangeList changes;
    std::vector<SortedPlace*> moved;  // to be looked at by the next refresh; null where one was removed
    bool hasAnyLeft = false;          // since the last refresh

    // Used only during a refresh; members, so that their memory is kept.
    std::vector<SortedPlace*> misplaced, staying;
    std::vector<Scene*> scenes;
    bool hasTreeNumbers = false;

    void NoteMovedOn(const SceneObject& object);
    void NoteMovedBelow(const Transform& transform);

    SortedPlace* FindGroup(const SortedPlace& place);
    SortedPlace* GroupFrom(const Transform* transform, Kind kind);
    uint64_t FindKey(const SortedPlace& place) const;
    bool IsBehind(const SortedPlace* a, const SortedPlace* b) const;
    bool IsInOrder(const SortedPlace& place) const;

    void TakeOutMisplaced();
    void NoteStanding(const SortedPlace& place);
    void InsertMisplaced();
    void NumberScenes();
    void NumberTree(const Transform& transform, int& next);
    /// Without `entries` the group is hidden, and its renderers get no numbers.
    void NumberContent(SortedPlace& group, const Sortable* sheet, std::vector<DrawOrder::Entry>* entries, int& next);
};

}
