#include "game/saving/slots/sync/SyncUtilities.h"
#include <algorithm>
#include <random>
#include "engine/core/Log.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/values/ScriptableValue.h"
#include "game/saving/ZDSaveManager.h"
#include "game/saving/folder/ChildrensRooms.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/savers/RoomProgressSaver.h"

Task<> SyncUtilities::MoveDataAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud) {
    local->CopyTo(*cloud);
    local->SetSending(*cloud);
    int changesSent = local->DirtyChanges();
    Date oldDate = cloud->ModificationDate();
    std::string oldTag = cloud->ChangeTag();

    bool isSaved = co_await cloud->SaveDataAsync();
    if (!isSaved) throw std::runtime_error("The cloud did not take the slot " + cloud->SlotName());
    if (cloud->ModificationDate() == oldDate || cloud->ChangeTag() == oldTag) Log::Error("Something is wrong!");
    local->SetSynced(*cloud, local->DirtyChanges() != changesSent);
}

SaveSlotList SyncUtilities::GetDeletedSlots(const SaveSlotList& localSlots, const CloudSlotList& cloudSlots) {
    SaveSlotList deleted;
    for (const auto& slot : localSlots)
        if (slot->WasSynced() && !slot->IsHidden && !GetCloudSync(cloudSlots, slot->SyncedSlotName))
            deleted.push_back(slot);
    return deleted;
}

void SyncUtilities::NoticeNewCloud(const SaveSlotList& localSlots, const CloudSlotList& cloudSlots,
                                   const std::string& account) {
    if (!cloudSlots.empty()) return;
    for (const auto& slot : GetDeletedSlots(localSlots, cloudSlots))
        if (!slot->IsDirty && slot->MayGoTo(account)) slot->MarkUnsent(account);
}

SaveSlotList SyncUtilities::HideMissing(const SaveSlotList& localSlots, const CloudSlotList& cloudSlots,
                                        const ICloudSlotController& server, const SaveSlot* playing) {
    NoticeNewCloud(localSlots, cloudSlots, server.Account());
    SaveSlotList unsent;
    for (const auto& slot : GetDeletedSlots(localSlots, cloudSlots)) {
        const bool isOurs = slot->MayGoTo(server.Account());
        if (isOurs && slot->IsDirty) {
            unsent.push_back(slot);
        } else if (server.IsListWhole() && !(isOurs && slot.get() == playing)) {
            Log::Try([&] { slot->Hide(); });
            Log::Info("Hid " + slot->SlotId);
        }
    }
    return unsent;
}

void SyncUtilities::JoinSlots(SaveSlotController& device, const CloudSlotList& cloudSlots, const SaveSlot* playing) {
    for (const auto& cloud : cloudSlots) {
        Log::Try([&] {
            const auto known = std::ranges::find(device.GetSlots(), cloud->SlotName(), &SaveSlot::CloudName);
            if (known == device.GetSlots().end()) {
                device.CreateFrom(*cloud);
                for (const auto& slot : SaveSlotList(device.GetSlots()))
                    if (slot.get() != playing && slot->MayGoTo(cloud->Account()) && WasUntouched(*slot))
                        device.Delete(slot);
                return;
            }
            SaveSlot& local = **known;
            local.SetFound(*cloud);
            if (&local == playing) return;
            local.TakeLost(*cloud);
            if (local.CompareWith(*cloud) == SaveSlot::Newer::Cloud) local.CopyFrom(*cloud);
        });
    }
}

std::shared_ptr<ICloudSaveSlot> SyncUtilities::GetCloudSync(const CloudSlotList& cloudSlots, const std::string& name) {
    auto found = std::ranges::find(cloudSlots, name, &ICloudSaveSlot::SlotName);
    return found == cloudSlots.end() ? nullptr : *found;
}

bool SyncUtilities::IsUntouched(const SaveSlot& playing) {
    return !playing.WasSynced() && !playing.IsDirty && ZDSaveManager::Instance()->LastRoom->Value().empty() &&
           !playing.HasRecord() && !ZDSharing::Instance().HasOwnList();
}

bool SyncUtilities::WasUntouched(const SaveSlot& slot) {
    if (!slot.CloudName().empty() || !slot.HasRecord()) return false;
    const SlotBlocks blocks = slot.LoadAll();
    if (blocks.contains("ProfileData") || blocks.contains("DailyState")) return false;
    const ChildrensRooms rooms;
    return SaveSlotExtensions::ReadOr(blocks, "RoomState", RoomProgressSaver::RoomState()).RoomName.empty() &&
           !rooms.AreAnyOf(slot.SlotId) && rooms.WhoseAreShared() != slot.SlotId;
}

// Not from the game's random numbers: two devices with the same seed must not make the same name.
std::string SyncUtilities::GenerateGUID() {
    std::random_device source;
    std::string guid;
    while (guid.size() < 32) guid += "0123456789ABCDEF"[source() % 16];
    return guid;
}
