#include "game/saving/popups/IParentalControl.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<IParentalControl>& type) { type.Name("Game", "IParentalControl"); }
template struct Registered<IParentalControl>;
