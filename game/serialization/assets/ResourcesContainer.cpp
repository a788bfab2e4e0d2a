#include "game/serialization/assets/ResourcesContainer.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<ContainerEntry>& type) {
    type.Name("Game", "DiruDorirurozu.ContainerEntry");
    type.Field("Type", &ContainerEntry::Type);
    type.Field("Asset", &ContainerEntry::Asset);
    type.Field("Hash", &ContainerEntry::Hash);
    type.Field("Travels", &ContainerEntry::Travels);
}

void ResourcesContainer::Describe(TypeBuilder<ResourcesContainer>& type) {
    type.Name("Game", "DiruDorirurozu.ResourcesContainer");
    type.Base<Asset>();
    type.Field("Entries", &ResourcesContainer::Entries);
}

template struct Registered<ContainerEntry>;
template struct Registered<ResourcesContainer>;
