#include "game/core/sockets/IResponse.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<IResponse>& type) { type.Name("Game", "IResponse"); }
template struct Registered<IResponse>;
