#include "game/promotion/blueprints/BlueprintVariantsScriptable.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/promotion/blueprints/BlueprintProvider.h"

bool BlueprintVariantsScriptable::TryGetVariant(const std::string& variant, Ref<BlueprintProvider>& provider) const {
    auto item = std::ranges::find(_items, variant, &ProviderVariant::Variant);
    provider = item != _items.end() ? item->Provider : nullptr;
    return item != _items.end();
}

Ref<BlueprintProvider> BlueprintVariantsScriptable::DefaultCornerBanner() const {
    return _items.empty() ? nullptr : _items.front().Provider;
}

void ProviderVariant::Describe(TypeBuilder<ProviderVariant>& type) {
    type.Name("Game", "CrossPromo.ProviderVariant");
    type.Field("Variant", &ProviderVariant::Variant);
    type.Field("Provider", &ProviderVariant::Provider);
}
template struct Registered<ProviderVariant>;

void BlueprintVariantsScriptable::Describe(TypeBuilder<BlueprintVariantsScriptable>& type) {
    type.Name("Game", "CrossPromo.BlueprintVariantsScriptable");
    type.Base<Asset>();
    type.Field("_items", &BlueprintVariantsScriptable::_items);
}
template struct Registered<BlueprintVariantsScriptable>;
