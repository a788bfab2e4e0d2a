#include "game/serialization/graph/ResourcesContainerTarget.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/SaveFlags.h"

ResourcesContainerTarget::ResourcesContainerTarget() { hideFlags = NotSavedFlags; }

void ResourcesContainerTarget::Describe(TypeBuilder<ResourcesContainerTarget>& type) {
    type.Name("Game", "DiruDorirurozu.ResourcesContainerTarget");
    type.Base<Component>();
}
template struct Registered<ResourcesContainerTarget>;
