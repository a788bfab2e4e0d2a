#include "game/saving/slots/screens/SlotSelectionPanel.h"
#include "engine/core/Log.h"
#include "engine/device/Web.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/saving/UIPopup.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/screens/DeleteGamePopup.h"
#include "game/saving/slots/screens/EditProfilePanel.h"
#include "game/saving/slots/sync/ChangeSlotLogic.h"
#include "game/saving/slots/sync/SyncUtilities.h"

void SlotSelectionPanel::Wake() {
    _slotsPool.CreatedInstance.Add(this, &SlotSelectionPanel::ListenClicks);
    _slotsPool.Init();
    _editProfile->OnRefused.Add(this, &SlotSelectionPanel::TellOfFullDisk);
}

void SlotSelectionPanel::ListenClicks(SlotSelectionElement* entry) {
    entry->Clicked.Add(this, &SlotSelectionPanel::PickSlot);
    entry->ClickedRemove.Add(this, &SlotSelectionPanel::DeleteSlot);
    entry->ClickedEdit.Add(this, &SlotSelectionPanel::EditSlot);
}

void SlotSelectionPanel::OnEnabled() {
    _tokenSource = CancelSource();
    LoadAsync(_tokenSource.Token());  // not awaited: its error reaches the log, its cancelling does not
}

void SlotSelectionPanel::Close() {
    if (IsAlive()) Destroy(&Owner());
}

bool SlotSelectionPanel::IsAnyAtWork() { return operations > 0 || Scenes::First<SlotSelectionPanel>(); }

auto SlotSelectionPanel::Current() const -> Local { return _saveSlotVar->Value(); }
bool SlotSelectionPanel::IsShown(const Local& slot) const { return !slot->IsHidden || slot == Current(); }

Task<> SlotSelectionPanel::LoadAsync(CancelToken token) {
    std::shared_ptr<SaveSlotController> device = _saveSlotController->Value();
    Log::Info("Found " + std::to_string(device->GetSlots().size()) + " local saves.");
    CreateElements({});
    if (!_cloudSlotController->IsReachable()) co_return;

    Task<CloudSlotList> listing = ListCloudAsync(token);
    try {
        co_await listing;
    } catch (const WebError& error) {
        if (error.status == 401 && IsAlive()) _refusedLogin->Show();
        throw;
    }
    const ICloudSlotController& server = CloudSlotControllerVar::Require(_cloudSlotController->Value());
    const SaveSlotList unsent =
        SyncUtilities::HideMissing(device->GetSlots(), listing.Result(), server, Current().get());
    for (const Local& slot : unsent) {
        Task<> sending = Operate(&SlotSelectionPanel::SendAsync, slot);
        co_await sending;
        if (token.IsCancelled()) co_return;
    }
    if (!unsent.empty()) listing = ListCloudAsync(token);
    co_await listing;
    SyncUtilities::JoinSlots(*device, listing.Result(), Current().get());
    CreateElements(listing.Result());
}

Task<CloudSlotList> SlotSelectionPanel::ListCloudAsync(CancelToken token) {
    // Matched in the middle of an upload, a slot would be doubled; from a list older than a deletion, it would return.
    CloudSlotList cloudSlots;
    int operationsBefore = 0;
    do {
        operationsBefore = operationsEnded;
        cloudSlots = co_await CloudSlotControllerVar::Require(_cloudSlotController->Value()).GetSlotsAsync(token);
        while (operations > 0 || _syncSaveBehaviour->IsSyncing()) co_await NextFrame(token);
        if (token.IsCancelled()) throw Cancelled();
    } while (operationsEnded != operationsBefore);
    co_return cloudSlots;
}

void SlotSelectionPanel::CreateElements(const CloudSlotList& cloudSlots) {
    _slotsPool.ReleaseAll();
    SaveSlotList localSlots = _saveSlotController->Value()->GetSlots();
    std::ranges::stable_partition(localSlots, [this](const Local& slot) { return slot == Current(); });
    for (const Local& slot : localSlots)
        if (IsShown(slot)) CreateEntry(slot, SyncUtilities::GetCloudSync(cloudSlots, slot->CloudName()));
    _bringBack->SetActive(std::ranges::any_of(localSlots, [this](const Local& slot) { return IsMissing(slot); }));
}

void SlotSelectionPanel::CreateEntry(const Local& local, const Cloud& cloud) {
    int place = static_cast<int>(_slotsPool.GetActiveItems().size());
    SlotSelectionElement& entry = _slotsPool.GetInstance();
    entry.Place().SetIndex(place);  // ahead of whatever else the list shows
    entry.Owner().name = "Card" + std::to_string(place + 1);
    entry.SetUp(local, cloud, local == Current());
}

bool SlotSelectionPanel::IsOurs(const Local& slot) const {
    const std::shared_ptr<ICloudSlotController>& server = _cloudSlotController->Value();
    return !_cloudSlotController->IsReachable() || !server || slot->MayGoTo(server->Account());
}

bool SlotSelectionPanel::IsMissing(const Local& slot) const { return slot->IsHidden || !IsOurs(slot); }

Ref<SlotSelectionElement> SlotSelectionPanel::EntryOf(const Local& slot) const {
    if (!IsAlive()) return nullptr;
    for (const Ref<SlotSelectionElement>& entry : _slotsPool.GetActiveItems())
        if (entry->LocalSlot == slot) return entry;
    return nullptr;
}

void SlotSelectionPanel::Refresh(const Local& slot) {
    if (auto entry = EntryOf(slot)) entry->SetUp(slot, entry->CloudSlot, entry->Active);
}

void SlotSelectionPanel::Describe(TypeBuilder<SlotSelectionPanel>& type) {
    type.Name("Game", "SaveSystem.UI.SlotSelectionPanel");
    type.Base<Component>();
    type.Field("_cloudSlotController", &SlotSelectionPanel::_cloudSlotController);
    type.Field("_saveSlotController", &SlotSelectionPanel::_saveSlotController);
    type.Field("_saveSlotVar", &SlotSelectionPanel::_saveSlotVar);
    type.Field("_syncSaveBehaviour", &SlotSelectionPanel::_syncSaveBehaviour);
    type.Field("_changeSlotLogic", &SlotSelectionPanel::_changeSlotLogic);
    type.Field("_deleteGamePopup", &SlotSelectionPanel::_deleteGamePopup);
    type.Field("_changingSlotNotify", &SlotSelectionPanel::_changingSlotNotify);
    type.Field("_cloudNotice", &SlotSelectionPanel::_cloudNotice);
    type.Field("_bringBack", &SlotSelectionPanel::_bringBack);
    type.Field("_familyQuestion", &SlotSelectionPanel::_familyQuestion);
    type.Field("_fullDisk", &SlotSelectionPanel::_fullDisk);
    type.Field("_refusedLogin", &SlotSelectionPanel::_refusedLogin);
    type.Field("_slotsPool", &SlotSelectionPanel::_slotsPool);
    type.Field("_editProfile", &SlotSelectionPanel::_editProfile);
    type.Method("CreateNew", &SlotSelectionPanel::CreateNew);
    type.Method("EditSlot", &SlotSelectionPanel::EditSlot);
    type.Method("BringBack", &SlotSelectionPanel::BringBack);
    type.Method("Close", &SlotSelectionPanel::Close);
    type.Method("StopWaiting", &SlotSelectionPanel::StopWaiting);
}
template struct Registered<SlotSelectionPanel>;
template struct Registered<UIElementsPool<SlotSelectionElement>>;
