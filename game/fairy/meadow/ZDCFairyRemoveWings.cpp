#include "game/fairy/meadow/ZDCFairyRemoveWings.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/characters/DollWings.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyRemoveWings::OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    StartRoutine(RemoveWings(draggable));
}

void ZDCFairyRemoveWings::OnRemovedObject(Object*, ZDDraggableObject*) {
    StopRoutines();
    Kit::StopEffect(psPos);
}

Routine ZDCFairyRemoveWings::RemoveWings(Ref<ZDDraggableObject> temp) {
    Ref<SceneObject> node = DollWings::GetWings(temp->Owner().Get<ZDECharacterController>());
    if (!node || !DollWings::HaveWings(*node)) co_return;
    Kit::PlayEffect(psPos);
    ac1.Play(*this, wingRemoveStepI);
    co_await Seconds(4);
    ac2.Play(*this, wingRemoveStepII);
    if (node) DollWings::SetWings(*node, nullptr);
}

void ZDCFairyRemoveWings::Describe(TypeBuilder<ZDCFairyRemoveWings>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRemoveWings");
    type.Base<ZDResponse>();
    type.Field("psPos", &ZDCFairyRemoveWings::psPos);
    type.Field("wingRemoveStepI", &ZDCFairyRemoveWings::wingRemoveStepI);
    type.Field("wingRemoveStepII", &ZDCFairyRemoveWings::wingRemoveStepII);
}
template struct Registered<ZDCFairyRemoveWings>;
