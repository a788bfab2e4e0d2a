#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class RoomTwins;
class SerializationDatas;

/// Brings the rooms that a child has left up to today's content. All rooms of a place are compared at once, as they
/// were built then, as they are built today and as the child has them, because things are carried about. All three are
/// loose trees.
///
/// Only what is built otherwise today is looked at. Where the child still has it as it was built then, it becomes as it
/// is today; where not, it is the child's and stays. What is new comes, and falls where its place is taken. What is
/// gone goes, unless it is a thing that the child has moved, changed or filled, or that somebody wears who gets nothing
/// else there; whatever else lay in furniture that goes falls, and out of a room that goes it comes home. What the
/// child has thrown away or taken elsewhere is neither.
namespace RoomComparison {

using Rooms = std::vector<Ref<SceneObject>>;

struct Changes {
    Rooms fuller;   // rooms in which something may stand before a thing now
    Rooms falling;  // things that will hang in the air
};

/// Of the saved rooms those that are gone go, and new ones join them.
Changes Renew(SerializationDatas& datas, Rooms& saved, const Rooms& built, const Rooms& today, const RoomTwins& twins);

}
