#pragma once
#include "game/core/Engine.h"

/// The shampoo on a part of a doll or a pet: a copy of some bubbles, which no save holds.
namespace Foam {
SceneObject& PutOn(const SpriteRenderer& part, const SceneObject& bubbles);
bool IsOn(const SpriteRenderer* part);        // also while a hat hides it
bool RemoveFrom(const SpriteRenderer* part);  // whether there was any
}
