#pragma once
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ISensitive;
class ZDDraggableObject;

/// A held thing goes to the frontmost region that it is over. What is in front only because it stands close by makes
/// way for what lies behind:
/// - Dolls and animals have places from head to foot, and their seats stand side by side. These are in the way of
/// nothing
///   that they cannot take, and nothing that cannot take a doll keeps it from its seat, such as the dishes on a table.
/// - Of sockets of one kind, such as the pegs of a rack and the hands on a bench, the nearest with room gets the thing.
namespace SteppingAside {
bool IsDue(const ISensitive& region, ZDDraggableObject& thing, Vec2 finger);
}
