#pragma once
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

struct ContainerEntry {
    std::string Type, Asset;  // "Sprite", "Texture", "AudioClip", "SceneObject" or "Asset"; name in the content
    int32_t Hash = 0;         // of its content: equal in all games, never 0
    bool Travels = false;     // picture or sound that other games may need: they get its content
};

/// The app's own assets, as saves refer to them. The content build writes it.
class ResourcesContainer : public Asset {
public:
    std::vector<ContainerEntry> Entries;

private:
    static void Describe(TypeBuilder<ResourcesContainer>& type);
    friend TypeAccess;
};
