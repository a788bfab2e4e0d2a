#include "game/saving/slots/previews/PlayerProfileSavePreview.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/saving/slots/previews/IconCollection.h"
#include "game/saving/slots/previews/ProfileData.h"

void PlayerProfileSavePreview::Setup(const SlotBlocks& blocks) {
    ProfileData::Show(blocks, _dataKey, *_iconCollection, *_userName, *_iconImage);
}

void PlayerProfileSavePreview::Describe(TypeBuilder<PlayerProfileSavePreview>& type) {
    type.Name("Game", "SaveSystem.UI.PlayerProfileSavePreview");
    type.Base<Component, ISaveSlotUIMetaDisplay>();
    type.Field("_userName", &PlayerProfileSavePreview::_userName);
    type.Field("_iconImage", &PlayerProfileSavePreview::_iconImage);
    type.Field("_iconCollection", &PlayerProfileSavePreview::_iconCollection);
    type.Field("_dataKey", &PlayerProfileSavePreview::_dataKey);
}
template struct Registered<PlayerProfileSavePreview>;
