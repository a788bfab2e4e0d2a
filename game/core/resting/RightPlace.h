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
/// - Where the finger points at what takes the thing, no socket gets it that only lies beside the finger: the holes of
///   a puzzle stand close together, and a baby's hand is near her mouth.
/// - Nobody drops a pet for what the pet could take itself.
/// - A dish keeps nothing off the cupboard that it stands in but what belongs into the dish.
namespace RightPlace {
bool IsHand(const ZDSocket& socket);
bool IsDollOrPet(const ZDDraggableObject& thing);
bool IsMeantFor(const ZDDraggableObject& thing, const ISensitive& region);  // to lie in it, or to be used there
bool MakesWay(const ISensitive& region, const ZDDraggableObject& thing);
void KeepBest(std::vector<Ref<ISensitive>>& regions, ZDDraggableObject& thing,
              Vec2 finger);  // of those that refuse nothing

/// What the finger points at when it lets go counts first: a doll or pet that is seen there, with the place on it that
/// wants the thing and is nearest to the finger; the pillow of a free bed, for a sleeper; a free seat, for whoever
/// hangs over nothing but seats, and the one beside a friend who sits there. None when the thing stays where it is: it
/// hangs right where it would lie, or is shown there as it would be worn.
Ref<ZDSocket> PlaceUnder(Vec2 finger, ZDDraggableObject& thing);
}
