#pragma once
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
namespace RoomComparison {

using Rooms = std::vector<Ref<SceneObject>>;

/// Answers the saved ones in which something may stand before a thing now. Of what was built several times, the first
/// one counts.
Rooms Renew(SerializationDatas& datas, const Rooms& saved, const Rooms& built, const Rooms& today);

}
