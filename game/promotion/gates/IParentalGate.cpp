#include "game/promotion/gates/IParentalGate.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void IParentalGate::Remove() { Destroy(&View()); }

void Describe(TypeBuilder<IParentalGate>& type) { type.Name("Game", "IParentalGate"); }
template struct Registered<IParentalGate>;
