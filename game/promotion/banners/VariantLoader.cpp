#include "game/promotion/banners/VariantLoader.h"
#include "game/promotion/banners/BannerSystemBase.h"
#include "game/promotion/blueprints/BlueprintVariantsScriptable.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"

VariantLoader::VariantLoader(BannerSystemBase& system, Ref<BlueprintVariantsScriptable> list, std::string variantKey)
    : VariantKey(std::move(variantKey)), _system(&system), _list(list) {
    system.CrossPromoCore->ConfigurationChanged.Add(this, &VariantLoader::ConfigurationLoaded);
    ConfigurationLoaded(system.CrossPromoCore->Configuration);
}

void VariantLoader::ConfigurationLoaded(CrossPromoConfiguration::Pointer configuration) {
    if (!configuration) return;
    auto* variant = DynamicPropertiesExtensions::TryGetProperty<StringDynamicProperty>(*configuration, VariantKey);
    if (Ref<BlueprintProvider> provider; variant && _list->TryGetVariant(variant->Value, provider))
        _system->SetProvider(provider);
}

void VariantLoader::Dispose() {
    if (_system->CrossPromoCore)
        _system->CrossPromoCore->ConfigurationChanged.Remove(this, &VariantLoader::ConfigurationLoaded);
    _system->Dispose();
}
