#pragma once
#include <vector>
#include "engine/core/fwd.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ISensitive;
class ZDDraggableObject;
class ZDSocket;

/// A held thing goes to the frontmost region that it is over. What is in front only because it stands close by makes
/// way for what lies behind:
/// - Dolls and animals have places from head to foot, and their seats stand side by side. None of these keeps off a
///   thing that it cannot take.
/// - A held doll or animal looks past every socket that cannot take it, such as the dishes on a table.
/// - Of sockets of one kind, such as the pegs of a rack or the hands on a bench, the nearest with room gets the thing.
/// - What is held right where it would lie in a socket goes there, whatever stands in front. So a thing that was lifted
///   can always be put back.
/// - Where the finger points at a socket that takes the thing, no other keeps it off that cannot take it and only lies
///   beside the finger: the holes of a puzzle stand close together.
/// - A dish keeps nothing off the cupboard that it stands in but what belongs into the dish.
namespace RightPlace {
bool IsHand(const ZDSocket& socket);
bool MakesWay(const ISensitive& region, const ZDDraggableObject& thing);
void KeepBest(std::vector<Ref<ISensitive>>& regions, ZDDraggableObject& thing,
              Vec2 finger);  // of those that refuse nothing

/// What the finger points at when it lets go counts first: a hand that is seen there and wants the thing gets it, and
/// the pillow of a free bed the sleeper, before whatever the thing itself hangs over. A free seat gets whoever hangs
/// over nothing but seats, and so does the one beside a friend at whom the finger points. Of several hands, and of a
/// hand and a mouth, it is the nearest to the finger. None when the thing hangs right where it would lie, so that a cap
/// is put back beside a hand.
Ref<ZDSocket> HandUnder(Vec2 finger, ZDDraggableObject& thing);
}
