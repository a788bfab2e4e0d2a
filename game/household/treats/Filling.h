#pragma once
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What is baked into food. It stays there, inactive, and whoever eats the food up gets another one like it.
namespace Filling {
void Bake(Ref<ZDDraggableObject>& filling, SceneObject& food);  // in older saves the only one was eaten out of it
Ref<ZDDraggableObject> Serve(const ZDDraggableObject& filling);
}
