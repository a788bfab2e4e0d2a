#include "game/characters/rules/ZDEShadingCharacters.h"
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
    if (characterInSocket) HandleRemovedObject(this, characterInSocket->DraggableObject());
    characterInSocket = doll;
    if (Ref<SpriteRenderer> first = doll->Owner().Below<SpriteRenderer>()) originalShader = first->sharedMaterial;
    LockHeldThings();
    doll->OnBecameInvisible.Add(this, &ZDEShadingCharacters::HandleBecameInvisible);
    doll->OnBecameVisible.Add(this, &ZDEShadingCharacters::HandleBecameVisible);
    Paint(shader);
}

void ZDEShadingCharacters::HandleRemovedObject(Object*, ZDDraggableObject* draggable) {
    if (!characterInSocket || draggable != characterInSocket->DraggableObject()) return;
    characterInSocket->OnBecameInvisible.Remove(this, &ZDEShadingCharacters::HandleBecameInvisible);
    characterInSocket->OnBecameVisible.Remove(this, &ZDEShadingCharacters::HandleBecameVisible);
    Unshade();
    heldThings.clear();
    characterInSocket = nullptr;
}

void ZDEShadingCharacters::HandleBecameInvisible(Object*) { Unshade(); }
void ZDEShadingCharacters::HandleBecameVisible(Object*) { Shade(); }

// Not while it is on the shelf, or being dragged off it.
void ZDEShadingCharacters::Shade() {
    if (characterInSocket && characterInSocket->Owner().Above<ZDSocket>() == sitSocket) Paint(shader);
}

void ZDEShadingCharacters::Unshade() { Paint(originalShader); }

void ZDEShadingCharacters::Paint(Material* material) {
    if (!characterInSocket) return;
    for (const Ref<SpriteRenderer>& renderer : Previews::AllRenderers(characterInSocket->Owner()))
        if (!renderer->Owner().Above<ZDEEmotions>()) renderer->sharedMaterial = material;
}

// By what hangs below the doll: after a load its own sockets receive only after this seat has.
void ZDEShadingCharacters::LockHeldThings() {
    for (const Ref<ZDDraggableObject>& thing : characterInSocket->Owner().AllBelow<ZDDraggableObject>())
        if (Ref<BoxCollider> box = thing->Owner().Get<BoxCollider>();
            box && thing != characterInSocket->DraggableObject())
            heldThings.push_back(box->Lock());
}

void ZDEShadingCharacters::Describe(TypeBuilder<ZDEShadingCharacters>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEShadingCharacters");
    type.Base<ZDBehaviour>();
    type.Field("shader", &ZDEShadingCharacters::shader);
}
template struct Registered<ZDEShadingCharacters>;
