#pragma once
#include <string_view>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

// A pitcher or bowl shows what is in it by the children of its descendant "STATES", in any letter case.
namespace FillStates {

Transform* Find(const Component& vessel);                   // null when it has none
std::string_view Shown(const Component& vessel);            // the name of the first active state, or empty
void Show(const Component& vessel, std::string_view name);  // hides all others; an empty name hides all

}
