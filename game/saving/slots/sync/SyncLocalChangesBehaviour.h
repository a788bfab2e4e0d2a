#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"
#include "game/saving/slots/sync/SyncSaveBehaviour.h"

class ChangeSlotLogic;
class RefCountedVisibilityControl;
class SaveSlotVar;

/// Sends the current slot to the cloud a few seconds after it changed, and then what the others have left unsent. When
/// the cloud's copy wins instead, the game starts over with that. What a full disk has refused reaches it once there is
/// room, whoever plays by then.
///
/// Where the game has begun with a new child because the cloud was late, that one makes way for the family's children.
class SyncLocalChangesBehaviour : public Component {
public:
    void SyncNow();

protected:
    void Start() override;
    void Update() override;
    void OnFocus(bool focused) override;
    void OnPause(bool paused) override;
    void OnDestroyed() override { _progressHandle.Dispose(); }

private:
    Ref<SaveSlotVar> _saveSlotVar;
    Ref<SyncSaveBehaviour> _syncSaveBehaviour;
    float _syncDelay = 5, _errorDelay = 30;  // seconds
    Ref<ChangeSlotLogic> _changeSlotLogic;
    Ref<RefCountedVisibilityControl> _syncVisibility;  // shown from a download until the scene is replaced

    float _timeAccumulator = 0;  // until the next check
    bool isMakingWay = false;
    bool isOwed = false;  // the start, or a child's pick, did not wait for the cloud's answer
    std::optional<Task<SyncSaveBehaviour::SyncStatus>> _task;
    RefCounter::Handle _progressHandle;

    void TakeOutcome();
    void WriteWaiting();
    void MakeWay();

    static void Describe(TypeBuilder<SyncLocalChangesBehaviour>& type);
    friend TypeAccess;
};
