#pragma once
#include "game/serialization/field/MemberAdder.h"
#include "game/serialization/fwd.h"

/// Which values of the engine's components are stored, and under which numbers.
namespace ComponentMembers {
using List = void (*)(MemberAdder& add);
List Find(const Type& type);                   // null for all other classes: their described fields are stored

void RectangleMembers(MemberAdder& add);
}
