#include "game/promotion/data/HaveDynamicProperties.h"
#include "engine/core/TypeBuilder.h"

std::vector<const DynamicProperty*> HaveDynamicProperties::GetOptions() const {
    std::vector<const DynamicProperty*> options;
    auto add = [&](const auto& list) {
        for (const DynamicProperty& option : list) options.push_back(&option);
    };
    add(StringOptions);
    add(BooleanOptions);
    add(AssetOptions);
    add(ABStringOptions);
    add(ABBooleanOptions);
    add(ABAssetOptions);
    return options;
}

void HaveDynamicProperties::Describe(TypeBuilder<HaveDynamicProperties>& type) {
    type.Name("Game", "CrossPromo.HaveDynamicProperties");
    type.Field("BooleanOptions", &HaveDynamicProperties::BooleanOptions);
    type.Field("AssetOptions", &HaveDynamicProperties::AssetOptions);
    type.Field("StringOptions", &HaveDynamicProperties::StringOptions);
    type.Field("ABBooleanOptions", &HaveDynamicProperties::ABBooleanOptions);
    type.Field("ABAssetOptions", &HaveDynamicProperties::ABAssetOptions);
    type.Field("ABStringOptions", &HaveDynamicProperties::ABStringOptions);
}
template struct Registered<HaveDynamicProperties>;
