#include "game/core/objects/SensitiveType.h"
#include "engine/core/TypeBuilder.h"

namespace {
// The names of the built-in types are the described names of the two enumerations.
template <class Tag> std::string BuiltInPath(const char* category, Tag tag) {
    for (const Type::Choice& choice : TypeOf<Tag>().choices)
        if (choice.value == static_cast<int64_t>(tag)) return std::string(category) + "\\" + choice.name;
    return category;
}
}

bool SensitiveType::IsEqual(DefaultSocketTags tag) const { return name == BuiltInPath("Default", tag); }
bool SensitiveType::IsEqual(DefaultHoverTags tag) const { return name == BuiltInPath("DefaultHover", tag); }
void SensitiveType::ToDefault(DefaultSocketTags tag) { name = BuiltInPath("Default", tag); }
void SensitiveType::ToDefault(DefaultHoverTags tag) { name = BuiltInPath("DefaultHover", tag); }

void SensitiveType::Describe(TypeBuilder<SensitiveType>& type) {
    type.Name("Game", "Zandrel.Core.ZDTagsDefinitions+SensitiveType");
    type.Field("name", &SensitiveType::name);
}
template struct Registered<SensitiveType>;

void Describe(TypeBuilder<DefaultSocketTags>& type) {
    type.Name("Game", "Zandrel.Core.ZDTagsDefinitions+DefaultSocketTags");
    using enum DefaultSocketTags;
    type.Choice("CharSitArea", CharSitArea);
    type.Choice("CharStandArea", CharStandArea);
    type.Choice("CharSleepAreaLeft", CharSleepAreaLeft);
    type.Choice("CharSleepAreaRight", CharSleepAreaRight);
    type.Choice("CharLeftHand", CharLeftHand);
    type.Choice("CharRightHand", CharRightHand);
    type.Choice("CharShoes", CharShoes);
    type.Choice("CharHat", CharHat);
    type.Choice("CharOutfit", CharOutfit);
    type.Choice("CharNeck", CharNeck);
    type.Choice("CharMask", CharMask);
    type.Choice("CharGlasses", CharGlasses);
    type.Choice("CharWig", CharWig);
    type.Choice("CharAccessory", CharAccessory);
    type.Choice("CharGloveRight", CharGloveRight);
    type.Choice("CharGloveLeft", CharGloveLeft);
}
template struct Registered<DefaultSocketTags>;

void Describe(TypeBuilder<DefaultHoverTags>& type) {
    type.Name("Game", "Zandrel.Core.ZDTagsDefinitions+DefaultHoverTags");
    type.Choice("Character", DefaultHoverTags::Character);
    type.Choice("CharMouth", DefaultHoverTags::CharMouth);
}
template struct Registered<DefaultHoverTags>;
