#pragma once
#include "game/saving/slots/cloud/ICloudSlotController.h"
#include "game/saving/slots/local/SaveSlotController.h"

namespace SyncUtilities {
/// Uploads. The local slot is clean afterwards, unless it was changed meanwhile.
Task<> MoveDataAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud);
/// Those that once had a cloud copy and have none now.
SaveSlotList GetDeletedSlots(const SaveSlotList& localSlots, const CloudSlotList& cloudSlots);
/// A cloud that holds nothing at all is a new one, or somebody gave the server another folder. Nobody deleted what it
/// lacks: all of it is to be sent anew, unless another login has it.
void NoticeNewCloud(const SaveSlotList& localSlots, const CloudSlotList& cloudSlots, const std::string& account);
/// What it means for this device that the cloud's list lacks somebody: that child is hidden until a list names it
/// again. Who plays is not, nor is anybody where the server had to leave slots out. Answers those who have to be sent
/// first, because their changes exist nowhere else.
SaveSlotList HideMissing(const SaveSlotList& localSlots, const CloudSlotList& cloudSlots,
                         const ICloudSlotController& server, const SaveSlot* playing);
/// What it means whom the cloud's list names. Who is new here comes; who is known gets what the cloud has newer, and
/// what the device has lost. Who plays is left to the synchroniser. One who can't be copied doesn't hide the others.
/// When somebody comes, those who have done nothing here make way.
void JoinSlots(SaveSlotController& device, const CloudSlotList& cloudSlots, const SaveSlot* playing);
std::shared_ptr<ICloudSaveSlot> GetCloudSync(const CloudSlotList& cloudSlots, const std::string& name);
/// Who plays has done nothing yet: has no name, has entered no room, and was never saved. Nothing is kept of such a
/// child, who makes way when the cloud sends the family's own.
bool IsUntouched(const SaveSlot& playing);
/// The same about one who doesn't play any more, because a sibling was made here at once.
bool WasUntouched(const SaveSlot& slot);
std::string GenerateGUID();  // 32 hexadecimal digits, upper case
}
