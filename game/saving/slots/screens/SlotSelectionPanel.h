#pragma once
#include "engine/scene/tasks/CancelSource.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"
#include "game/saving/slots/local/SaveSlotController.h"
#include "game/saving/slots/screens/SlotSelectionElement.h"
#include "game/saving/slots/sync/SyncSaveBehaviour.h"
#include "game/saving/slots/widgets/UIElementsPool.h"

class ChangeSlotLogic;
class CloudSlotControllerVar;
class DeleteGamePopup;
class EditProfilePanel;
class FamilyQuestion;
class RefCountedVisibilityControl;
class SaveSlotControllerVar;
class SaveSlotVar;
class UIPopup;

/// The screen on which children pick, make, edit and delete slots. The device's slots show at once; when the cloud's
/// list has come, the two are matched and the cards are dealt anew.
///
/// Who is missing from the cloud's list may have been deleted on another device; or another family's name was typed, or
/// the server has an old copy of its folder. So that child is only hidden, until a list names it again. Who plays is
/// shown all the same.
///
/// So a card may stand for another slot after any wait, and the screen may be gone: the operations hold on to slots,
/// never to cards.
class SlotSelectionPanel : public Component {
public:
    void CreateNew();
    void EditSlot(SlotSelectionElement* entry);
    /// Those who are missing here or in the cloud, and sends them there; for a grown-up. Who is of another family comes
    /// only when nobody else is missing, so that nobody changes the family by the way.
    void BringBack();
    void Close();
    static bool IsAnyAtWork();  // one is open, or a child is still being deleted
    void StopWaiting();  // closes the screen while the cloud is at work; a child that was picked is not changed to

protected:
    void Wake() override;
    void OnEnabled() override;
    void OnDisabled() override { _tokenSource.Cancel(); }

private:
    using Local = std::shared_ptr<SaveSlot>;
    using Cloud = std::shared_ptr<ICloudSaveSlot>;

    Ref<CloudSlotControllerVar> _cloudSlotController;
    Ref<SaveSlotControllerVar> _saveSlotController;
    Ref<SaveSlotVar> _saveSlotVar;
    Ref<SyncSaveBehaviour> _syncSaveBehaviour;
    Ref<ChangeSlotLogic> _changeSlotLogic;
    Ref<DeleteGamePopup> _deleteGamePopup;
    Ref<RefCountedVisibilityControl> _changingSlotNotify;  // the busy indicator
    Ref<SceneObject> _cloudNotice;                         // on it, while the cloud is waited for
    Ref<SceneObject> _bringBack;                           // shown while somebody is missing
    Ref<FamilyQuestion> _familyQuestion;
    Ref<UIPopup> _fullDisk;      // says why something did not happen
    Ref<UIPopup> _refusedLogin;  // says that the slots are not in the cloud
    UIElementsPool<SlotSelectionElement> _slotsPool;
    Ref<EditProfilePanel> _editProfile;
    CancelSource _tokenSource, waiting;
    bool isOperating = false;                               // one operation at a time, however many fingers tap
    static inline int operations = 0, operationsEnded = 0;  // of all such screens: a deletion outlives its own

    Local Current() const;
    bool IsShown(const Local& slot) const;
    bool IsOurs(const Local& slot) const;  // of the family that has logged in
    bool IsMissing(const Local& slot) const;
    Ref<SlotSelectionElement> EntryOf(const Local& slot) const;

    // ---- the list
    void ListenClicks(SlotSelectionElement* entry);
    Task<> LoadAsync(CancelToken token);
    Task<CloudSlotList> ListCloudAsync(CancelToken token);
    void CreateElements(const CloudSlotList& cloudSlots);
    void CreateEntry(const Local& local, const Cloud& cloud);
    void Refresh(const Local& slot);

    // ---- the operations, in SlotSelectionPanelOperations.cpp
    void PickSlot(SlotSelectionElement* entry);
    void DeleteSlot(SlotSelectionElement* entry);
    Task<> Operate(Task<> (SlotSelectionPanel::*operation)(Local), Local slot);
    Task<SyncSaveBehaviour::SyncStatus> SyncAsync(Local slot);  // cancelled when nobody wants to wait any more
    Task<> SendAsync(Local slot);
    Task<> PickAsync(Local slot);
    Task<> DeleteAsync(Local slot);
    Task<> DeleteInCloudAsync(Local slot, Cloud copy);
    void Forget(Local slot);
    Task<> EditAsync(Local slot);
    Task<> CreateAsync(Local slot);
    Task<> ShowEditorAsync(Local slot);
    Task<> BringBackAsync();
    void TellOfFullDisk();

    static void Describe(TypeBuilder<SlotSelectionPanel>& type);
    friend TypeAccess;
};
