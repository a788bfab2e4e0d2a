#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void ISaveSlotUIMetaDisplay::SetupAllBelow(const SceneObject& card, const SlotBlocks& blocks) {
    std::vector<Ref<ISaveSlotUIMetaDisplay>> previews;
    card.AllBelow(previews);
    for (const auto& preview : previews) preview->Setup(blocks);
}

void Describe(TypeBuilder<ISaveSlotUIMetaDisplay>& type) { type.Name("Game", "SaveSystem.UI.ISaveSlotUIMetaDisplay"); }
template struct Registered<ISaveSlotUIMetaDisplay>;
