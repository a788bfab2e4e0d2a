#include "game/saving/slots/previews/ProfileData.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/previews/IconCollection.h"

bool ProfileData::Show(const SlotBlocks& blocks, const std::string& key, const IconCollection& icons, Label& name,
                       Picture& picture) {
    const bool isNamed = blocks.contains(key);
    auto profile = SaveSlotExtensions::ReadOr(blocks, key, ProfileData{"User", ""});
    name.Owner().SetActive(isNamed);
    name.text = profile.UserName;
    IconCollection::IconEntry entry;
    picture.sprite = icons.TryFind(profile.Icon, entry) ? entry.Icon : icons.FirstOrNull();
    return isNamed;
}

void ProfileData::Describe(TypeBuilder<ProfileData>& type) {
    type.Name("Game", "SaveSystem.ProfileData");
    type.Field("UserName", &ProfileData::UserName);
    type.Field("Icon", &ProfileData::Icon);
}
template struct Registered<ProfileData>;
