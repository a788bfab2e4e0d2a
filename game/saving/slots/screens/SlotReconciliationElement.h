#pragma once
#include "engine/core/Date.h"
#include "engine/scene/Component.h"
#include "game/saving/slots/local/SlotBlocks.h"

class SaveSlot;
struct ICloudSaveSlot;

/// The card of one of the two copies between which the player chooses.
class SlotReconciliationElement : public Component {
public:
    Ref<engine::Button> Button() const { return _button; }
    void Choose();  // presses the button; for whom a gate lets pass
    void SetUp(const SaveSlot& local);
    void SetUp(const ICloudSaveSlot& cloud);

private:
    Ref<engine::Button> _button;
    Ref<Label> _text, _dateTime;
    std::string _dateTimeFormat = "MM/dd/yyyy HH:mm:ss";

    void Show(const char* title, Date time, const SlotBlocks& blocks);

    static void Describe(TypeBuilder<SlotReconciliationElement>& type);
    friend TypeAccess;
};
