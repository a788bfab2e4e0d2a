#pragma once
#include "engine/scene/Component.h"
#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"

class IconCollection;

/// The name and the picture on a slot's card.
class PlayerProfileSavePreview : public Component, public ISaveSlotUIMetaDisplay {
public:
    void Setup(const SlotBlocks& blocks) override;

private:
    Ref<Label> _userName;
    Ref<Picture> _iconImage;
    Ref<IconCollection> _iconCollection;
    std::string _dataKey = "ProfileData";

    static void Describe(TypeBuilder<PlayerProfileSavePreview>& type);
    friend TypeAccess;
};
