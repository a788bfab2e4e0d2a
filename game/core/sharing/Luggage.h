#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What somebody has with her who leaves: locked again, put on the shelf or sent home by the game, or on a journey. She
/// keeps what she was built with. What the child has given her stays where a finger finds it.
namespace Luggage {
std::vector<Ref<ZDDraggableObject>> Of(const SceneObject& carrier);  // not what those hold
bool IsOwn(const ZDDraggableObject& thing, const ZDDraggableObject& carrier);

/// Before she goes where no finger reaches. All that is not her own falls down beside her, or in the middle of the room
/// in which she was seen last, or goes home where she has been in none.
void Leave(ZDDraggableObject& carrier);
/// Of a thing that is locked again: it leaves all that, and waits where it started, in whatever location that is.
void Withdraw(ZDDraggableObject& thing);
/// To where it started, unless that leaves too. Then it falls there.
void SendHome(ZDDraggableObject& thing, const SceneObject& carrier);
void TakeOutOfSocket(ZDDraggableObject& thing);
}
