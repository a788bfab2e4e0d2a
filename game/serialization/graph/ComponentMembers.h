#pragma once
#include "game/core/Engine.h"
#include "game/serialization/field/MemberAdder.h"

/// Which values of the engine's components are stored, and under which numbers.
namespace ComponentMembers {
using List = void (*)(MemberAdder& add);
List Find(const Type& type);  // null for all other classes: their described fields are stored

void RectangleMembers(MemberAdder& add);
}
