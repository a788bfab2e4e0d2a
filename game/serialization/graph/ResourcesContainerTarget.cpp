#include "game/serialization/graph/ResourcesContainerTarget.h"
#include "engine/core/TypeBuilder.h"
#include "game/serialization/graph/SerializationTree.h"

ResourcesContainerTarget::ResourcesContainerTarget() { hideFlags = SerializationTree::NeverSaved; }

void ResourcesContainerTarget::Describe(TypeBuilder<ResourcesContainerTarget>& type) {
    type.Name("Game", "DiruDorirurozu.ResourcesContainerTarget");
    type.Base<Component>();
}
template struct Registered<ResourcesContainerTarget>;
