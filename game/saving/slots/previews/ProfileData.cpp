#include "game/saving/slots/previews/ProfileData.h"
#include "engine/core/Letters.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/previews/IconCollection.h"

ProfileData ProfileData::ReadOr(const SlotBlocks& blocks, const std::string& key, ProfileData otherwise) {
    ProfileData profile = SaveSlotExtensions::ReadOr(blocks, key, std::move(otherwise));
    std::erase_if(profile.UserName, [](char c) { return c == '\n' || c == '\r'; });
    profile.UserName.resize(Letters::First(profile.UserName, LongestName).size());
    return profile;
}

bool ProfileData::Show(const SlotBlocks& blocks, const std::string& key, const IconCollection& icons, Label& name,
                       Picture& picture) {
    const ProfileData profile = ReadOr(blocks, key, {"User", ""});
    name.text = profile.UserName;
    picture.sprite = icons.FindOrFirst(profile.Icon).Icon;
    return blocks.contains(key);
}

void ProfileData::Describe(TypeBuilder<ProfileData>& type) {
    type.Name("Game", "SaveSystem.ProfileData");
    type.Field("UserName", &ProfileData::UserName);
    type.Field("Icon", &ProfileData::Icon);
}
template struct Registered<ProfileData>;
