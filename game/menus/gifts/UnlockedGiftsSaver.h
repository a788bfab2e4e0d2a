#pragma once
#include <memory>
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SaveSlot;
class SaveSlotVar;
class ZDGiftItem;

/// Notes the identifier of every gift that is taken in the save slot, as a JSON list. After the scene's first load it
/// gives those again that are still hidden: the rooms may have been reset, or not saved since.
class UnlockedGiftsSaver : public Component {
public:
    Ref<SaveSlotVar> _saveSlotVar;
    std::string _saveKey = "UnlockedGifts";

protected:
    void Start() override;

private:
    std::shared_ptr<SaveSlot> _saveSlot;

    std::vector<int32_t> LoadState() const;
    void NoteGift(ZDGiftItem* gift);
    void RestoreGifts();

    static void Describe(TypeBuilder<UnlockedGiftsSaver>& type);
    friend TypeAccess;
};
