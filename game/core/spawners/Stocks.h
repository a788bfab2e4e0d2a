#pragma once
#include <cstddef>
#include <cstdint>
#include "game/core/Engine.h"

/// Makes more of what is handed out. Whoever gives takes what waits in its pool; where a child has kept all of that, a
/// copy comes in its place: see the rule in ComingHome.h.
namespace Stocks {
/// Keeps a likeness of the thing as it came from its maker, in no scene. The first one of a kind counts: a later one
/// may have been loaded, painted or half eaten.
void Note(const SceneObject& thing);
void Forget();  // the scene is another one

/// An object of its own: saves and other places tell it from the first one. Null for a kind that nobody has noted. It
/// has its home where the first one has it, unless it is made for no place.
SceneObject* NewOfKind(int32_t kind, SceneObject* place);
/// Of a thing that lies in store. Elsewhere it may be in a finger, or on its way home, and its copy would stay so.
SceneObject& Another(const SceneObject& thing, SceneObject* place);

/// When a game begins: what the child has left in other games stays there, and another one comes home in its place, or
/// pools would be empty, and nobody could eat here any more. Food is not made anew for who has brought it along.
void MakeUpForWhatIsAbroad();
bool IsFood(const SceneObject& thing);  // and belongs in a larder

/// So many things that look alike lie about in one room at most when a game starts. What waited in a store or was made
/// in play goes home: of the board on which most of them lie, what has lain there longest.
constexpr size_t MostInARoom = 24;
void SendSurplusHome();
}
