#pragma once
#include <string_view>
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// The draggables of the scene whose own `ZDEDataHolder` has a fitting text. Inactive ones count too: what lies in a
/// shut drawer or in a spawner's pool comes out later.
std::vector<Ref<ZDDraggableObject>> FindNamedThings(bool (*fits)(std::string_view text));

/// One of these that a finger holds, also when it was made in play.
Ref<ZDDraggableObject> HeldNamedThing(bool (*fits)(std::string_view text));
