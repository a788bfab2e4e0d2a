#pragma once
#include <memory>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class SaveSlot;
class SlotReconciliationElement;
struct ICloudSaveSlot;

/// Asks which copy of a slot is kept when it has changed both on the device and in the cloud.
class ReconciliationPanel : public Component {
public:
    Event<> OnLater;

    /// True for the local copy. It is shown for as long as this runs; when it is destroyed, this ends cancelled.
    Task<bool> ShowAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud);
    void DecideLater();  // as if destroyed by itself

private:
    Ref<SlotReconciliationElement> _local, _cloud;

    static void Describe(TypeBuilder<ReconciliationPanel>& type);
    friend TypeAccess;
};
