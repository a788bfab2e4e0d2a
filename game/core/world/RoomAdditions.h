#pragma once
#include <string>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Brings what has come to a room since a child saved it: whatever is built among the saved things with an `Edition`
/// above the one that the save is of. It comes once, and then is the child's like all else.
///
/// What the child has already is mended where it is: furniture in its place, a thing to carry wherever the child has
/// it. It gets the parts that it lacks, and what takes things in is as it is built today. Nothing is taken away or
/// moved elsewhere, and nothing that lay there comes a second time, because the child has it somewhere; only a pool
/// that is new or empty gets its stock. Play never changes what a finger pulls, instead of sliding the room: that is
/// as it is today, too.
class RoomAdditions : public ZDBehaviour {
public:
    void BringInto(SceneObject& saved);         // before it wakes
    bool HaveCome() const { return haveCome; }  // with this load, and may hide something

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    using Way = std::vector<std::string>;  // the names from below the saved things downwards
    struct Furniture {
        Ref<SceneObject> likeness;
        Way above;
    };

    int today = 0;
    bool haveCome = false;
    // As built, in no scene: the room as built goes before the saved one comes.
    std::vector<Furniture> furniture;
    std::vector<Ref<SceneObject>> things;
    std::vector<Way> handles;

    void NoteFurniture(const SceneObject& built, Way& above);
    void BringFurniture(SceneObject& saved, int before);
    static void MendThings(const SceneObject& saved);

    static void Describe(TypeBuilder<RoomAdditions>& type);
    friend TypeAccess;
};
