#include "game/characters/rules/ZDEOnReceiveDisableHands.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"

void ZDEOnReceiveDisableHands::BlockHands() {
    busyHands.clear();
    RemoveNulls();
    for (const Ref<ZDECharacterController>& doll : std::vector(chars)) {
        if (!doll || !soc->Holds(doll->DraggableObject())) continue;  // a load has brought the list along
        if (!doll->socketData.leftHand || !doll->socketData.rightHand) continue;
        for (ZDSocket* hand : {doll->socketData.leftHand, doll->socketData.rightHand}) {
            busyHands.push_back(hand->KeepFree());
            hand->DiscardThings();
        }
    }
}

void ZDEOnReceiveDisableHands::Start() {
    soc->OnReceivedObject.Add(this, &ZDEOnReceiveDisableHands::HandleReceivedObject);
    soc->OnRemovedObject.Add(this, &ZDEOnReceiveDisableHands::HandleRemovedObject);
    for (const Ref<ZDDraggableObject>& held : std::vector(soc->DraggablesList())) HandleReceivedObject(soc, held);
    ZDSharing& saves = ZDSharing::Instance();
    saves.onBeforeSave.Add(this, &ZDEOnReceiveDisableHands::HandleBeforeSave);
    saves.onAfterSave.Add(this, &ZDEOnReceiveDisableHands::HandleAfterLoad);
    saves.onAfterLoad.Add(this, &ZDEOnReceiveDisableHands::HandleAfterLoad);
}

void ZDEOnReceiveDisableHands::RemoveNulls() { std::erase(chars, nullptr); }

void ZDEOnReceiveDisableHands::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    Log::Info("received", this);
    Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
    if (!doll) return;
    std::erase(chars, doll);
    chars.push_back(doll);
    BlockHands();
}

void ZDEOnReceiveDisableHands::HandleRemovedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDECharacterController> doll = draggable ? draggable->Owner().Get<ZDECharacterController>() : nullptr;
    if (!doll) return;
    std::erase(chars, doll);
    BlockHands();
}

void ZDEOnReceiveDisableHands::HandleBeforeSave() { busyHands.clear(); }
void ZDEOnReceiveDisableHands::HandleAfterLoad() { BlockHands(); }

void ZDEOnReceiveDisableHands::Describe(TypeBuilder<ZDEOnReceiveDisableHands>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEOnReceiveDisableHands");
    type.Base<ZDBehaviour>();
    type.Field("soc", &ZDEOnReceiveDisableHands::soc);
    type.Field("chars", &ZDEOnReceiveDisableHands::chars);
}
template struct Registered<ZDEOnReceiveDisableHands>;
