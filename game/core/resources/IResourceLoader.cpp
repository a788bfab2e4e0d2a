#include "game/core/resources/IResourceLoader.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<IResourceLoaderProvider>& type) { type.Name("Game", "Zandrel.Core.IResourceLoaderProvider"); }
template struct Registered<IResourceLoaderProvider>;
