#pragma once
#include <vector>
#include "engine/core/fwd.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ISensitive;
class ZDDraggableObject;
class ZDSocket;

/// A held thing goes to the frontmost region that it is over. But some make way for what lies behind or beside them:
/// - What has no use for the thing, if it is a part of somebody, or lies in what takes the thing, as a bowl does in a
///   cupboard. A held doll or animal looks past every socket that cannot take it.
/// - Every socket beside the finger, where that points at what the thing is put into or used on: the holes of a puzzle
///   stand close together, and hands hang before clothes.
/// - All but the nearest with room of sockets of one kind, such as the pegs of a rack or the hands on a bench.
/// - All, for what is held right where it would lie in a socket. So a thing that was lifted can always be put back.
namespace RightPlace {
bool IsHand(const ZDSocket& socket);
bool IsBed(const ZDSocket& socket);
bool IsDollOrPet(const ZDDraggableObject& thing);
bool IsLiving(const ZDDraggableObject& thing);  // also a wild animal, but no toy, though that may have a mouth
bool IsOfDollOrPet(const Component& part);      // such as a mouth, but not of what lies in a hand
bool IsMeantFor(const ZDDraggableObject& thing, const ISensitive& region);  // to lie in it, or to be used there
bool IsUsedOn(const ZDDraggableObject& thing, const ISensitive& region);    // which only notices it, as a mouth does
bool HasRoomFor(const ISensitive& region, const ZDDraggableObject& thing);  // or somebody who wants it
bool IsBesideHand(Vec2 finger, const ISensitive& region, ZDDraggableObject& thing);  // which doesn't reach for it
void KeepBest(std::vector<Ref<ISensitive>>& regions, ZDDraggableObject& thing,
              Vec2 finger);  // of those that refuse nothing
/// What a child sees there is meant: no hand in which the thing would be hidden, nor anybody behind the one below the
/// finger, if that one has a use for the thing.
void KeepSeen(std::vector<Ref<ISensitive>>& regions, ZDDraggableObject& thing, Vec2 finger);

/// What gets the thing if the finger lets go of it now, because it points there: somebody who is seen under it, with
/// the place that it points at, or else, but for the feet, the nearest free hand or where the thing would be worn; the
/// pillow of a free bed, for a sleeper; a free seat, for whoever hangs over nothing but seats; the nearest free place
/// that one sees of the same bench, tub, bed or stage, where a friend has this one or a gap is between two. It stays
/// `over` a socket where it would lie already, or is shown as it would be worn. None when only that tells. What has
/// been used where the finger is, as on a mouth, or is over what it works on, pushes nothing out of a hand.
Ref<ZDSocket> TakerAt(Vec2 finger, ZDDraggableObject& thing, ZDSocket* over, bool isUsed = false);

bool IsAsleep(const ZDDraggableObject& one);
}
