#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "engine/core/TypeBuilder.h"

void ZDIdentifierHolder::Describe(TypeBuilder<ZDIdentifierHolder>& type) {
    type.Name("Game", "Zandrel.Core.ZDIdentifierHolder");
    type.Field("ObjectID", &ZDIdentifierHolder::ObjectID);
}
template struct Registered<ZDIdentifierHolder>;
