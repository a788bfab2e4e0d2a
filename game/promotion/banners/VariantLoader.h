#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "game/promotion/data/CrossPromoConfiguration.h"

class BannerSystemBase;
class BlueprintVariantsScriptable;

/// Gives a banner system the look that the remote configuration names, if the game knows that name.
class VariantLoader : public Tracked {
public:
    const std::string VariantKey;  // a text option of the configuration

    VariantLoader(BannerSystemBase& system, Ref<BlueprintVariantsScriptable> list, std::string variantKey);

    void ConfigurationLoaded(CrossPromoConfiguration::Pointer configuration);
    void Dispose();  // the system too

private:
    Ref<BannerSystemBase> _system;
    Ref<BlueprintVariantsScriptable> _list;
};
