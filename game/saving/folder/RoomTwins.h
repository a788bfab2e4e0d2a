#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

/// Who is who in the rooms of a place, as they were built once and as they are built today. Only here are names
/// compared.
///
/// Things and rooms go by their numbers, what a doll wears or holds by her number and its own name, all else by its
/// name in what it belongs to, where it may have gone into a group or out of one. What has no namesake there is what is
/// made alike, or has its name elsewhere today.
class RoomTwins {
public:
    using Rooms = std::vector<Ref<SceneObject>>;

    RoomTwins(const Rooms& built, const Rooms& today);

    SceneObject* Of(const SceneObject& object) const;  // of then or of today; null when it is gone, or new
    const std::unordered_map<int32_t, int32_t>& Numbers() const { return numbers; }  // today's, by those that are gone

    /// The same part of another holder that was built alike.
    static SceneObject* NamesakeIn(const SceneObject& holder, const SceneObject& part);
    static bool IsThing(const SceneObject& object);
    static bool IsStore(const SceneObject& holder);  // of what waits to be handed out
    static bool IsDrawn(const SceneObject& object);  // a board for a sill that is painted on the wall is not

private:
    using Objects = std::vector<SceneObject*>;

    std::unordered_map<int32_t, SceneObject*> twins;  // by the id of the other one
    std::unordered_map<int32_t, int32_t> numbers;

    void Join(SceneObject& then, SceneObject& now);
    void Pair(SceneObject& then, SceneObject& now);
    void PairNamesakes(const Objects& then, const Objects& now);
    void PairAlike(const Objects& then, const Objects& now);
    Objects UnpairedBelow(const Objects& holders) const;
};
