#pragma once
#include "game/promotion/data/DynamicProperty.h"

struct IDynamicProperties {
    virtual ~IDynamicProperties() = default;
    /// In the order that decides which of two options with one key counts.
    virtual std::vector<const DynamicProperty*> GetOptions() const = 0;
};

/// What all promotion records share: options by key, so that a server can add switches without a new format.
struct HaveDynamicProperties : IDynamicProperties {
    std::vector<BooleanDynamicProperty> BooleanOptions;
    std::vector<TextureAssetDynamicProperty> AssetOptions;
    std::vector<StringDynamicProperty> StringOptions;
    std::vector<ABBooleanDynamicProperty> ABBooleanOptions;
    std::vector<ABTextureAssetDynamicProperty> ABAssetOptions;
    std::vector<ABStringDynamicProperty> ABStringOptions;

    std::vector<const DynamicProperty*> GetOptions() const override;

    static void Describe(TypeBuilder<HaveDynamicProperties>& type);
};
