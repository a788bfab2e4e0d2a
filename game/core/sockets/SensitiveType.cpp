#include "game/core/sockets/SensitiveType.h"
#include <map>
#include "engine/core/TypeBuilder.h"

namespace {
// The names of the built-in types are the described names of the two enumerations.
template <class Tag> const std::string& BuiltInPath(const std::string& category, Tag tag) {
    static const auto paths = [&] {
        std::map<int64_t, std::string> paths;
        for (const Type::Choice& choice : TypeOf<Tag>().choices) paths[choice.value] = category + "\\" + choice.name;
        return paths;
    }();
    auto path = paths.find(static_cast<int64_t>(tag));
    return path == paths.end() ? category : path->second;
}

const std::string SocketCategory = "Default", HoverCategory = "DefaultHover";
}

bool SensitiveType::IsEqual(DefaultSocketTags tag) const { return name == BuiltInPath(SocketCategory, tag); }
bool SensitiveType::IsEqual(DefaultHoverTags tag) const { return name == BuiltInPath(HoverCategory, tag); }
void SensitiveType::ToDefault(DefaultSocketTags tag) { name = BuiltInPath(SocketCategory, tag); }
void SensitiveType::ToDefault(DefaultHoverTags tag) { name = BuiltInPath(HoverCategory, tag); }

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
