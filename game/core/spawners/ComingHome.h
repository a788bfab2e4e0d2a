#pragma once
#include "game/core/Engine.h"

class ZDDraggableObject;

/// Where things come back to: out of the bin, eaten, used up, or left behind by somebody who travels.
///
/// Home is a place in a holder, not a spot on the map: the apples of a basket belong into it wherever it stands now,
/// else they would hang where it was on the first day. And nobody takes up room before it is seen there: a plate whose
/// own cake was eaten would refuse another one, and nobody could tell why. So what finds its place taken comes beside
/// it. Who was made in play, such as a harvest or one more photograph, has no home, and is gone when it leaves play:
/// all of them would come to lie where the first one began.
///
/// What a child keeps stays: nobody calls back what somebody holds or wears, or what was laid out, to give it anew. So
/// whoever gives something for something, yarn, gold or a win, gives a new one when all of its things are out, and
/// never nothing. What one sees to be bare, a jar, a tree or a rack, is full again a minute or two later, whatever
/// became of what it gave; but nothing grows under a finger, or into what somebody has put back there. Whatever offers
/// several things alike has a spawner for that. A fridge or a table is laid by the child, and has none. What has become
/// too much goes home when a game begins, and never at a pause: see Stocks.h.
namespace ComingHome {
/// Where the thing lay on its first day, seen from its holder, wherever that is now.
Vec2 SpotOf(const ZDDraggableObject& thing);
/// Puts it back at once and without a sound: into the socket that it started in, or else to where it lay.
void PutBack(ZDDraggableObject& thing, bool toSocket = true);
}
