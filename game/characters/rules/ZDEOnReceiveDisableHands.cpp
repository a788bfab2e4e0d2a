#include "game/characters/rules/ZDEOnReceiveDisableHands.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"

namespace {
void BlockHandsOf(const ZDECharacterController& doll, bool blocked) {
    if (!doll.socketData.leftHand || !doll.socketData.rightHand) return;
    for (ZDSocket* hand : {doll.socketData.leftHand, doll.socketData.rightHand}) {
        if (blocked) hand->DiscardThings();
        hand->Collider()->SetEnabled(!hand->KeepFree(blocked));
    }
}
}

void ZDEOnReceiveDisableHands::Start() {
    RemoveNulls();
    soc->OnReceivedObject.Add(this, &ZDEOnReceiveDisableHands::HandleReceivedObject);
    soc->OnRemovedObject.Add(this, &ZDEOnReceiveDisableHands::HandleRemovedObject);
    for (const Ref<ZDECharacterController>& doll : soc->Owner().AllBelow<ZDECharacterController>())
        BlockHandsOf(*doll, true);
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
    std::erase(chars, doll);  // a load has brought the list along
    chars.push_back(doll);
    BlockHandsOf(*doll, true);
}

void ZDEOnReceiveDisableHands::HandleRemovedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDECharacterController> doll = draggable ? draggable->Owner().Get<ZDECharacterController>() : nullptr;
    if (!doll) return;
    std::erase(chars, doll);
    BlockHandsOf(*doll, false);
}

void ZDEOnReceiveDisableHands::HandleBeforeSave() {
    RemoveNulls();
    for (const Ref<ZDECharacterController>& doll : chars) BlockHandsOf(*doll, false);
}

void ZDEOnReceiveDisableHands::HandleAfterLoad() {
    RemoveNulls();
    for (const Ref<ZDECharacterController>& doll : std::vector(chars))
        if (doll) BlockHandsOf(*doll, true);
}

void ZDEOnReceiveDisableHands::Describe(TypeBuilder<ZDEOnReceiveDisableHands>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEOnReceiveDisableHands");
    type.Base<ZDBehaviour>();
    type.Field("soc", &ZDEOnReceiveDisableHands::soc);
    type.Field("chars", &ZDEOnReceiveDisableHands::chars);
}
template struct Registered<ZDEOnReceiveDisableHands>;
