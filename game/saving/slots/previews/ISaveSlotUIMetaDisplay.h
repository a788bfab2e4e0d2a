#pragma once
#include "game/saving/slots/local/SlotBlocks.h"

/// Shows something of a slot that is not loaded, from its blocks alone.
struct ISaveSlotUIMetaDisplay {
    virtual void Setup(const SlotBlocks& blocks) = 0;

    static void SetupAllBelow(const SceneObject& card, const SlotBlocks& blocks);  // the active ones

protected:
    ~ISaveSlotUIMetaDisplay() = default;
};
