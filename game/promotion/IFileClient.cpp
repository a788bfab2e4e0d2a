#include "game/promotion/IFileClient.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/DirectoryFileClient.h"

void Describe(TypeBuilder<IFileClient>& type) { type.Name("Game", "IFileClient"); }
template struct Registered<IFileClient>;
