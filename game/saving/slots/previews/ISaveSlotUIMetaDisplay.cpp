#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void ISaveSlotUIMetaDisplay::SetupAllBelow(const SceneObject& card, const SlotBlocks& blocks) {
    for (const auto& preview : card.AllBelow<ISaveSlotUIMetaDisplay>()) preview->Setup(blocks);
}

void Describe(TypeBuilder<ISaveSlotUIMetaDisplay>& type) { type.Name("Game", "SaveSystem.UI.ISaveSlotUIMetaDisplay"); }
template struct Registered<ISaveSlotUIMetaDisplay>;
