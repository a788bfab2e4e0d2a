#include "game/fairy/meadow/ZDCVelmiraRemoveWings.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDCVelmiraRemoveWings::Wake() {
    ZDResponse::Wake();
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCVelmiraRemoveWings::ShowForSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDCVelmiraRemoveWings::HideAfterSave);
}

void ZDCVelmiraRemoveWings::OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    ShowPart(draggable, false);
    Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
    if (!doll) return;
    doll->OnBecameInvisible.AddOnce(this, &ZDCVelmiraRemoveWings::HandleParked);
    doll->OnBecameVisible.AddOnce(this, &ZDCVelmiraRemoveWings::HandleBack);
}

void ZDCVelmiraRemoveWings::OnRemovedObject(Object*, ZDDraggableObject* draggable) {
    ShowPart(draggable, true);
    Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
    if (!doll) return;
    doll->OnBecameInvisible.Remove(this, &ZDCVelmiraRemoveWings::HandleParked);
    doll->OnBecameVisible.Remove(this, &ZDCVelmiraRemoveWings::HandleBack);
}

void ZDCVelmiraRemoveWings::HandleParked(Object*) { ShowForSave(); }
void ZDCVelmiraRemoveWings::HandleBack(Object*) { HideAfterSave(); }

void ZDCVelmiraRemoveWings::ShowForSave() {
    for (const Ref<ZDDraggableObject>& held : Socket()->DraggablesList()) ShowPart(held, true);
}

void ZDCVelmiraRemoveWings::HideAfterSave() {
    if (!IsEnabled()) return;
    for (const Ref<ZDDraggableObject>& held : Socket()->DraggablesList()) ShowPart(held, false);
}

void ZDCVelmiraRemoveWings::ShowPart(const ZDDraggableObject* draggable, bool shown) const {
    if (!draggable || disableSceneObject.empty()) return;
    if (Ref<Transform> node = GetTransformByName(draggable->Place())) node->Owner().SetActive(shown);
}

Ref<Transform> ZDCVelmiraRemoveWings::GetTransformByName(const Transform& temp) const {
    Ref<Transform> first;
    Kit::EachBelow<Transform>(&temp.Owner(), Inactive::Include, [&](Transform& node) {
        if (!first && Kit::NameContains(node.Owner().name, disableSceneObject)) first = &node;
    });
    return first;
}

void ZDCVelmiraRemoveWings::Describe(TypeBuilder<ZDCVelmiraRemoveWings>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCVelmiraRemoveWings");
    type.Base<ZDResponse>();
    type.Field("disableSceneObject", &ZDCVelmiraRemoveWings::disableSceneObject);
}
template struct Registered<ZDCVelmiraRemoveWings>;
