#include "game/promotion/data/DynamicProperty.h"
#include <cmath>
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"

double ABPropertyBase::RandomOffset() { return Chance().Below(0, INT32_MAX) / static_cast<double>(INT32_MAX); }

void ABPropertyBase::BeforeWrite() {
    if (Offset == 0) Offset = RandomOffset();
}

// The maker's other apps choose by the same arithmetic: sums wrap at 32 bits and are compared in single precision.
const ABTextureAssetDynamicProperty::Entry* ABTextureAssetDynamicProperty::GetEntry(double percent, int& index) const {
    index = 0;
    if (Values.empty()) return nullptr;
    double share = Offset + percent;
    if (share > 1) share -= 1;
    uint32_t total = 0, running = 0;
    for (const Entry& entry : Values) total += static_cast<uint32_t>(entry.Weight);
    const auto target = static_cast<float>(std::ceil(share * static_cast<int32_t>(total)));
    for (; index + 1 < std::ssize(Values); ++index) {
        running += static_cast<uint32_t>(Values[index].Weight);
        if (static_cast<float>(static_cast<int32_t>(running)) >= target) break;
    }
    return &Values[index];
}

void DynamicProperty::Describe(TypeBuilder<DynamicProperty>& type) {
    type.Name("Game", "CrossPromo.DynamicProperty");
    type.Field("Key", &DynamicProperty::Key);
}
template struct Registered<DynamicProperty>;

void StringDynamicProperty::Describe(TypeBuilder<StringDynamicProperty>& type) {
    type.Name("Game", "CrossPromo.StringDynamicProperty");
    type.Base<DynamicProperty>();
    type.Field("Value", &StringDynamicProperty::Value);
}
template struct Registered<StringDynamicProperty>;

void BooleanDynamicProperty::Describe(TypeBuilder<BooleanDynamicProperty>& type) {
    type.Name("Game", "CrossPromo.BooleanDynamicProperty");
    type.Base<DynamicProperty>();
    type.Field("Value", &BooleanDynamicProperty::Value);
}
template struct Registered<BooleanDynamicProperty>;

void TextureAssetDynamicProperty::Describe(TypeBuilder<TextureAssetDynamicProperty>& type) {
    type.Name("Game", "CrossPromo.TextureAssetDynamicProperty");
    type.Base<DynamicProperty>();
    type.Field("Value", &TextureAssetDynamicProperty::Value);
}
template struct Registered<TextureAssetDynamicProperty>;

void ABPropertyBase::Describe(TypeBuilder<ABPropertyBase>& type) {
    type.Name("Game", "CrossPromo.ABPropertyBase");
    type.Base<DynamicProperty>();
    type.Field("Offset", &ABPropertyBase::Offset);
}
template struct Registered<ABPropertyBase>;

void ABStringDynamicProperty::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", "CrossPromo.ABStringDynamicProperty+Entry");
    type.Field("Weight", &Entry::Weight);
    type.Field("Value", &Entry::Value);
}
template struct Registered<ABStringDynamicProperty::Entry>;

void ABStringDynamicProperty::Describe(TypeBuilder<ABStringDynamicProperty>& type) {
    type.Name("Game", "CrossPromo.ABStringDynamicProperty");
    type.Base<ABPropertyBase>();
    type.Field("Values", &ABStringDynamicProperty::Values);
}
template struct Registered<ABStringDynamicProperty>;

void ABBooleanDynamicProperty::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", "CrossPromo.ABBooleanDynamicProperty+Entry");
    type.Field("Weight", &Entry::Weight);
    type.Field("Value", &Entry::Value);
}
template struct Registered<ABBooleanDynamicProperty::Entry>;

void ABBooleanDynamicProperty::Describe(TypeBuilder<ABBooleanDynamicProperty>& type) {
    type.Name("Game", "CrossPromo.ABBooleanDynamicProperty");
    type.Base<ABPropertyBase>();
    type.Field("Values", &ABBooleanDynamicProperty::Values);
}
template struct Registered<ABBooleanDynamicProperty>;

void ABTextureAssetDynamicProperty::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", "CrossPromo.ABTextureAssetDynamicProperty+Entry");
    type.Field("Weight", &Entry::Weight);
    type.Field("Value", &Entry::Value);
}
template struct Registered<ABTextureAssetDynamicProperty::Entry>;

void ABTextureAssetDynamicProperty::Describe(TypeBuilder<ABTextureAssetDynamicProperty>& type) {
    type.Name("Game", "CrossPromo.ABTextureAssetDynamicProperty");
    type.Base<ABPropertyBase>();
    type.Field("Values", &ABTextureAssetDynamicProperty::Values);
}
template struct Registered<ABTextureAssetDynamicProperty>;
