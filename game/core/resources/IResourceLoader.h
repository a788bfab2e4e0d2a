#pragma once
#include <memory>
#include "engine/core/Ref.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class RuntimeResourceIdentifier;

/// Fetches room content from the resource pack.
struct IResourceLoader {
    virtual ~IResourceLoader() = default;
    virtual Ref<Object> Load(const RuntimeResourceIdentifier& identifier) = 0;
};

struct IResourceLoaderProvider {
    virtual Task<std::shared_ptr<IResourceLoader>> GetResourceLoaderAsync() = 0;  // null when there is no pack

protected:
    ~IResourceLoaderProvider() = default;
};
