#pragma once
#include <memory>
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SaveSlot;
class SaveSlotVar;
class SyncSaveBehaviour;

/// Base of the savers whose block only sums up what the share folder holds in full. Such a block is for a child who
/// comes to new rooms, or goes on at another device; applied at any other time it would undo newer play.
/// It is written before an upload, with every save of the scene, and when the slot is left.
class SceneSummarySaver : public Component {
protected:
    std::string _saveKey;
    std::shared_ptr<SaveSlot> _saveSlot;  // the one that the scene began with
    bool _loaded = false;                 // while false, the scene has nothing to say that the block should hold

    explicit SceneSummarySaver(std::string saveKey) : _saveKey(std::move(saveKey)) {}

    void Start() override;
    bool TakeTurnToApply();  // true after a wipe, and once after a download
    virtual std::string Summary() = 0;

private:
    Ref<SaveSlotVar> _saveSlotVar;
    Ref<SyncSaveBehaviour> _syncSaveBehaviour;

    bool HasPlayed();
    void Save();
    void BeforeSync(SyncSaveBehaviour* sender, SaveSlot* slot);
    void SlotChanged(SaveSlotVar* variable);
    void BeforeReset(Object* sender);

    static void Describe(TypeBuilder<SceneSummarySaver>& type);
    friend TypeAccess;
};
