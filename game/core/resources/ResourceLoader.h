#pragma once
#include <memory>
#include "game/core/resources/IResourceLoader.h"

class ResourceBundle;
class RuntimeResourceIdentifier;

/// Reads one pack. What it has loaded stays: `Unload` releases nothing.
class ResourceLoader : public IResourceLoader {
public:
    explicit ResourceLoader(std::shared_ptr<ResourceBundle> bundle);  // none is an error
    /// A loader for the bundle, or none for a bundle that could not be loaded.
    static std::shared_ptr<IResourceLoader> Over(std::shared_ptr<ResourceBundle> bundle);

    Ref<Object> Load(const RuntimeResourceIdentifier& identifier) override;
    void Unload(const RuntimeResourceIdentifier& identifier);
    void CloseBundle() { _bundle.reset(); }  // both are errors from then on

private:
    std::shared_ptr<ResourceBundle> _bundle;
};
