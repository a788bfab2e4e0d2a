#pragma once
#include <string>
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

class BlueprintProvider;

struct ProviderVariant {
    std::string Variant;
    Ref<BlueprintProvider> Provider;

    static void Describe(TypeBuilder<ProviderVariant>& type);
};

/// The looks of one banner that the remote configuration may choose from by name. The first is the default.
class BlueprintVariantsScriptable : public Asset {
public:
    std::vector<ProviderVariant> _items;

    const std::vector<ProviderVariant>& Items() const { return _items; }
    bool TryGetVariant(const std::string& variant, Ref<BlueprintProvider>& provider) const;
    Ref<BlueprintProvider> DefaultCornerBanner() const;

private:
    static void Describe(TypeBuilder<BlueprintVariantsScriptable>& type);
    friend TypeAccess;
};
