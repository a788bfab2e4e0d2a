#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDECharacterController;

/// A doll's wings are the sprites below a node of its own whose name contains "WINGS".
namespace DollWings {

Ref<SceneObject> GetWings(const ZDECharacterController* character);  // the last such node that is active
bool HaveWings(const SceneObject& node);                             // none of its renderers is empty
void SetWings(const SceneObject& node, Sprite* wing);                // none takes them off
void SetSpan(const SceneObject& node, float span);                   // 1 is spread

}
