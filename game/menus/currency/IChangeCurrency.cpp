#include "game/menus/currency/IChangeCurrency.h"
#include "engine/core/TypeBuilder.h"

void IChangeCurrency::Describe(TypeBuilder<IChangeCurrency>& type) { type.Name("Game", "IChangeCurrency"); }
template struct Registered<IChangeCurrency>;
