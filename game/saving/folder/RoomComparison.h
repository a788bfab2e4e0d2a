#pragma once
#include <functional>
#include <unordered_map>
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class SerializationDatas;

/// Brings the rooms that a child has left up to today's content. All rooms of a place are compared at once, as they
/// were built then, as they are built today and as the child has them, because things are carried about. All three are
/// loose trees.
///
/// Only what is built otherwise today is looked at. Where the child still has it as it was built then, it becomes as it
/// is today; where not, it is the child's and stays. What is new comes; what is gone goes, unless the child has moved,
/// changed or filled it. What the child has thrown away or taken elsewhere is neither.
class RoomComparison {
public:
    using Rooms = std::vector<Ref<SceneObject>>;

    RoomComparison(SerializationDatas& datas, const Rooms& saved, const Rooms& built, const Rooms& today);
    void Renew();
    const Rooms& Fuller() const { return fuller; }  // the saved ones in which something may stand before a thing now
    using Test = std::function<bool(const SceneObject&)>;
    /// The things that are built otherwise today and are elsewhere, as they were built. Rooms still hold what has moved
    /// away since they were saved.
    std::vector<SceneObject*> Missing(const Test& isHere);

private:
    using Objects = std::vector<SceneObject*>;
    /// One object in its three forms. Things are known by their identifiers wherever they are, what belongs to them
    /// by its name and place there.
    struct Part {
        SceneObject *built = nullptr, *today = nullptr;
        Objects saved;  // several where more of its kind were made in play
    };
    struct Pair {
        Component* saved;
        const Component *built, *today;
    };
    class References;
    class Values;

    SerializationDatas& datas;
    Rooms fuller;
    std::vector<Part> parts;                     // as they stand today, parents first; then what is gone
    std::unordered_map<int32_t, size_t> partOf;  // by the number of the object
    std::vector<Pair> components;

    Part* PartOf(const SceneObject* object);
    void Add(Part part);
    void PairWithToday(const Rooms& built, const Rooms& today);
    void PairWithSaved(const Rooms& saved);
    void BringNew(Part& part);
    void PairComponents(const Part& part);
    void Move(const Part& part);
    void NoteFuller(SceneObject& saved);
    bool IsWhereItWas(const SceneObject& saved, const SceneObject& built);
    void TakeAway(const Part& part, Values& values);
    bool BelongsToGoneThing(const SceneObject& saved);
    bool IsUntouched(SceneObject& saved, Values& values);
};
