#include "game/saving/slots/boot/ContinueGameBehaviour.h"
#include <algorithm>
#include <limits>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Web.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/saving/UIPopup.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/sync/SyncSaveBehaviour.h"
#include "game/saving/slots/sync/SyncUtilities.h"

// The choice is kept: the rooms on this device are that slot's, and the cloud may bring newer ones of other children.
Task<> ContinueGameBehaviour::ContinueGameAsync() {
    std::shared_ptr<SaveSlot> slot;
    if (TryGetPlaying(slot) || TryGetLatestLocalSave(slot)) {
        Log::Info("Continuing latest game. " + slot->SyncedSlotName);
        SaveSlotController::SetPlaying(*slot);
        Log::Try([&] { slot->BringBack(); }, this);
        _slotVar->SetValue(slot);
        co_await _syncSaveBehaviour->SyncBriefly(slot);
        co_return;
    }
    Log::Info("No local saves.");
    Task<bool> download = DownloadCloudSavesAsync(_slotControllerVar->Value());
    if (_cloudNotice && !download.IsDone()) _cloudNotice->Show();
    std::function<bool()> isOver = [this, download] {
        return download.IsDone() || (_cloudNotice && !_cloudNotice->Active());
    };
    co_await _slotControllerVar->WaitBriefly(isOver, {}, std::numeric_limits<float>::infinity());
    if (_cloudNotice) _cloudNotice->Hide();
    if (download.IsDone() && download.Result() && TryGetLatestLocalSave(slot)) {
        Log::Info("Loaded latest cloud save.");
    } else {
        Log::Info("Created new local save.");
        slot = _saveSlotController->Value()->CreateNew(_slotControllerVar->Account());
    }
    SaveSlotController::SetPlaying(*slot);
    _slotVar->SetValue(slot);
}

Task<bool> ContinueGameBehaviour::DownloadCloudSavesAsync(std::shared_ptr<ICloudSlotController> controller) {
    if (!_slotControllerVar->IsReachable()) co_return false;
    try {
        CloudSlotList slots = co_await ListCloudAsync(controller);
        SyncUtilities::JoinSlots(*_saveSlotController->Value(), slots, _slotVar->Value().get());
        Log::Info(slots.empty() ? "No cloud slots." : "Downloaded " + std::to_string(slots.size()) + " saves.");
        co_return !slots.empty();
    } catch (const NetworkException&) {
        Log::Info("Network issues!");
    } catch (const AuthenticationException&) {
        Log::Info("Auth issues!");
    } catch (...) {
        Log::Error(TextOf(std::current_exception()), this);
    }
    co_return false;
}

// Of so many answers some may get lost, and then the family's children would not be there.
Task<CloudSlotList> ContinueGameBehaviour::ListCloudAsync(std::shared_ptr<ICloudSlotController> controller) {
    ICloudSlotController& server = CloudSlotControllerVar::Require(controller);
    for (int attempt = 1;; ++attempt) {
        try {
            co_return co_await server.GetSlotsAsync(CancelToken());
        } catch (const WebError& error) {
            if (attempt == 5 || error.status >= 400 || error.isOverLimit) throw;
            Log::Info(std::string("Asking the cloud again. ") + error.what());
        }
    }
}

bool ContinueGameBehaviour::TryGetLatestLocalSave(std::shared_ptr<SaveSlot>& slot) {
    const SaveSlotList& slots = _saveSlotController->Value()->GetSlots();
    const auto inView = [](const auto& each) { return std::pair(!each->IsHidden, each->LastWrite); };
    slot = slots.empty() ? nullptr : *std::ranges::max_element(slots, {}, inView);
    return slot != nullptr;
}

bool ContinueGameBehaviour::TryGetPlaying(std::shared_ptr<SaveSlot>& slot) {
    SaveSlotController& slots = *_saveSlotController->Value();
    return slots.TryGetSlot(SaveSlotController::Playing(), slot) ||
           slots.TryGetSlot(ZDSharing::Instance().WhoseRooms(), slot);
}

void ContinueGameBehaviour::Describe(TypeBuilder<ContinueGameBehaviour>& type) {
    type.Name("Game", "SaveSystem.Client.ContinueGameBehaviour");
    type.Base<Component>();
    type.Field("_slotVar", &ContinueGameBehaviour::_slotVar);
    type.Field("_slotControllerVar", &ContinueGameBehaviour::_slotControllerVar);
    type.Field("_saveSlotController", &ContinueGameBehaviour::_saveSlotController);
    type.Field("_syncSaveBehaviour", &ContinueGameBehaviour::_syncSaveBehaviour);
    type.Field("_cloudNotice", &ContinueGameBehaviour::_cloudNotice);
}
template struct Registered<ContinueGameBehaviour>;
