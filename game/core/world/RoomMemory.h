#pragma once

class ZDRoom;

namespace RoomMemory {

/// Has the pictures and sounds of this room read ahead, then those of the rooms that its arrows, its doors and the
/// back key lead to. Those of all other rooms leave memory.
void FocusOn(ZDRoom& current);

}
