#include "game/runtime/marks/DestroyObjectWithSymbol.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<DestroyObjectWithSymbol::SymbolAction>& type) {
    using enum DestroyObjectWithSymbol::SymbolAction;
    type.Name("Game", "Framework.Utility.DestroyObjectWithSymbol+SymbolAction");
    type.Choice("DestroyWhenInvalid", DestroyWhenInvalid);
    type.Choice("DestroyWhenValid", DestroyWhenValid);
}
template struct Registered<DestroyObjectWithSymbol::SymbolAction>;

void DestroyObjectWithSymbol::Describe(TypeBuilder<DestroyObjectWithSymbol>& type) {
    type.Name("Game", "Framework.Utility.DestroyObjectWithSymbol");
    type.Base<Component>();
    type.Field("_action", &DestroyObjectWithSymbol::_action);
    type.Field("_toDestroy", &DestroyObjectWithSymbol::_toDestroy);
    type.Field("_defineConstraints", &DestroyObjectWithSymbol::_defineConstraints);
}
template struct Registered<DestroyObjectWithSymbol>;
