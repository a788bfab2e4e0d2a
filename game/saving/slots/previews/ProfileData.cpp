#include "game/saving/slots/previews/ProfileData.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/previews/IconCollection.h"

void ProfileData::Show(const SlotBlocks& blocks, const std::string& key, const IconCollection& icons, Label& name,
                       Picture& picture) {
    auto profile = SaveSlotExtensions::ReadOr(blocks, key, ProfileData{"User", ""});
    name.text = profile.UserName;
    IconCollection::IconEntry entry;
    picture.sprite = icons.TryFind(profile.Icon, entry) ? entry.Icon : icons.FirstOrNull();
}

void ProfileData::Describe(TypeBuilder<ProfileData>& type) {
    type.Name("Game", "SaveSystem.ProfileData");
    type.Field("UserName", &ProfileData::UserName);
    type.Field("Icon", &ProfileData::Icon);
}
template struct Registered<ProfileData>;
