#include "game/characters/rules/ZDEShadingCharacters.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/characters/wearables/Previews.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Holders.h"

void ZDEShadingCharacters::Start() {
    Fill(sitSocket);
    sitSocket->OnReceivedObject.Add(this, &ZDEShadingCharacters::HandleReceivedObject);
    sitSocket->OnRemovedObject.Add(this, &ZDEShadingCharacters::HandleRemovedObject);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEShadingCharacters::Unshade);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDEShadingCharacters::Shade);
}

void ZDEShadingCharacters::HandleReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
    if (!doll) return;
    // By what hangs below the doll: after a load its own sockets receive only after this seat has.
    for (const Ref<ZDDraggableObject>& thing : doll->Owner().AllBelow<ZDDraggableObject>())
        if (thing != draggable && thing->Owner().Get<BoxCollider>()) heldThings.push_back({thing, {}});
    Shade();
}

void ZDEShadingCharacters::HandleRemovedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDECharacterController> doll = draggable ? draggable->Owner().Get<ZDECharacterController>() : nullptr;
    if (!doll) return;
    for (const Ref<ZDECharacterController>& each : doll->Owner().AllBelow<ZDECharacterController>(Inactive::Include)) {
        each->OnBecameInvisible.Remove(this, &ZDEShadingCharacters::HandleBecameInvisible);
        each->OnBecameVisible.Remove(this, &ZDEShadingCharacters::HandleBecameVisible);
    }
    for (const Ref<ZDSocket>& socket : doll->Owner().AllBelow<ZDSocket>(Inactive::Include)) {
        socket->OnReceivedObject.Remove(this, &ZDEShadingCharacters::HandleChange);
        socket->OnRemovedObject.Remove(this, &ZDEShadingCharacters::HandleChange);
    }
    heldThings.clear();
    Shade();
}

void ZDEShadingCharacters::HandleBecameInvisible(Object*) { Shade(); }
void ZDEShadingCharacters::HandleBecameVisible(Object*) { Shade(); }
void ZDEShadingCharacters::HandleChange(Object*, ZDDraggableObject*) {
    std::erase_if(heldThings, [this](const HeldThing& held) {
        return !held.thing || !ZDUtilities::IsChildOf(*held.thing, *sitSocket);
    });
    Shade();
}

// All that hangs on the doll now. A baby in her arm comes and goes by himself when the room does.
void ZDEShadingCharacters::Shade() {
    Unshade();
    for (auto& [thing, lock] : heldThings) {
        const bool isThere = thing && ZDUtilities::IsChildOf(*thing, *sitSocket);
        lock = isThere ? thing->Owner().Get<BoxCollider>()->Lock() : ColliderLock{};
    }
    Ref<ZDECharacterController> doll = Kit::HeldBy<ZDECharacterController>(sitSocket);
    if (!doll || doll->Owner().Above<ZDSocket>() != sitSocket) return;  // on the shelf, or being dragged off it
    for (const Ref<SpriteRenderer>& picture : Previews::AllRenderers(doll->Owner())) {
        if (picture->Owner().Above<ZDEEmotions>()) continue;
        shaded.push_back({picture, picture->sharedMaterial});
        picture->sharedMaterial = shader;
    }
    for (const Ref<ZDECharacterController>& each : doll->Owner().AllBelow<ZDECharacterController>(Inactive::Include)) {
        each->OnBecameInvisible.AddOnce(this, &ZDEShadingCharacters::HandleBecameInvisible);
        each->OnBecameVisible.AddOnce(this, &ZDEShadingCharacters::HandleBecameVisible);
    }
    for (const Ref<ZDSocket>& socket : doll->Owner().AllBelow<ZDSocket>(Inactive::Include)) {
        socket->OnReceivedObject.AddOnce(this, &ZDEShadingCharacters::HandleChange);
        socket->OnRemovedObject.AddOnce(this, &ZDEShadingCharacters::HandleChange);
    }
}

void ZDEShadingCharacters::Unshade() {
    for (const auto& [picture, own] : std::exchange(shaded, {}))
        if (picture) picture->sharedMaterial = own;
}

void ZDEShadingCharacters::Describe(TypeBuilder<ZDEShadingCharacters>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShadingCharacters");
    type.Base<ZDBehaviour>();
    type.Field("shader", &ZDEShadingCharacters::shader);
}
template struct Registered<ZDEShadingCharacters>;
