#include "game/promotion/gates/IParentalGate.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<IParentalGate>& type) { type.Name("Game", "IParentalGate"); }
template struct Registered<IParentalGate>;
