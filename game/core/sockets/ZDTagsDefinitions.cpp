#include "game/core/sockets/ZDTagsDefinitions.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

namespace {
bool HasCategory(const std::vector<TagCategory>& categories, std::string_view name) {
    return std::ranges::count(categories, name, &TagCategory::name) > 0;
}

template <class Tag> TagCategory BuiltInCategory(const char* name, TagCategory::Type kind) {
    TagCategory category{false, name, {}, kind};
    for (const engine::Type::Choice& choice : TypeOf<Tag>().choices) category.socketTypes.push_back({choice.name});
    return category;
}
}

std::vector<TagCategory> ZDTagsDefinitions::GetDefault() const {
    std::vector<TagCategory> missing;
    if (!HasCategory(categories, defaultSocketName))
        missing.push_back(BuiltInCategory<DefaultSocketTags>(defaultSocketName, TagCategory::Type::Socket));
    if (!HasCategory(categories, defaultHoverName))
        missing.push_back(BuiltInCategory<DefaultHoverTags>(defaultHoverName, TagCategory::Type::Hover));
    return missing;
}

void ZDTagsDefinitions::UpdateDefault() {
    if (HasCategory(categories, defaultSocketName)) return;
    for (TagCategory& category : GetDefault()) categories.push_back(std::move(category));
}

void ZDTagsDefinitions::Describe(TypeBuilder<ZDTagsDefinitions>& type) {
    type.Name("Game", "Zandrel.Core.ZDTagsDefinitions");
    type.Base<Asset>();
    type.NeverSaved();
    type.Field("categories", &ZDTagsDefinitions::categories);
}
template struct Registered<ZDTagsDefinitions>;

void TagCategory::Describe(TypeBuilder<TagCategory>& type) {
    type.Name("Game", "Zandrel.Core.ZDTagsDefinitions+TagCategory");
    type.Field("editable", &TagCategory::editable);
    type.Field("name", &TagCategory::name);
    type.Field("socketTypes", &TagCategory::socketTypes);
    type.Field("type", &TagCategory::type);
}
template struct Registered<TagCategory>;

void Describe(TypeBuilder<TagCategory::Type>& type) {
    type.Name("Game", "Zandrel.Core.ZDTagsDefinitions+TagCategory+Type");
    type.Choice("Socket", TagCategory::Type::Socket);
    type.Choice("Hover", TagCategory::Type::Hover);
}
template struct Registered<TagCategory::Type>;
