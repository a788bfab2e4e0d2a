#include "game/household/museum/ZDEMakeAxe.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/museum/ZDEChoppingWood.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Work.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEMakeAxe::Start() {
    if (!Fill(dho) || !sock) return;
    sock->OnReceivedObject.Add(this, &ZDEMakeAxe::HandleReceive);
    dho->OnPointerHold.Add(this, &ZDEMakeAxe::HoweringOver);
    dho->OnPointerUp.Add(this, &ZDEMakeAxe::HandlePointerUp);
    dho->OnDestroyEvent.Add(this, &ZDEMakeAxe::HandleLeavesPlay);
}

void ZDEMakeAxe::HandleReceive(Object*, ZDDraggableObject* part) {
    part->SetCollider(false);
    if (axeHasBeenMade || sock->Count() < nrOfComponents) return;
    axeHasBeenMade = true;
    if (axeSprite) handle = std::exchange(axeSprite->sprite, axe);
    Kit::RestartEffect(Owner().Below<ZDEInstantiateParticleSystem>());
    Kit::EachBelow<ZDDraggableObject>(&sock->Owner(), Inactive::Skip,
                                      [](ZDDraggableObject& each) { each.SetActive(false); });
}

void ZDEMakeAxe::HandleLeavesPlay(Object*) {
    if (!std::exchange(axeHasBeenMade, false)) return;
    if (axeSprite && handle) axeSprite->sprite = handle;
    Kit::EachBelow<ZDDraggableObject>(&sock->Owner(), Inactive::Include, [](ZDDraggableObject& part) {
        part.SetActive(true);
        part.DestroyMe();
    });
}

/// The log under the blade, also where somebody sits in front of it.
static Ref<SceneObject> LogToChop(SceneObject& log) {
    Ref<ZDEChoppingWood> wood = log.Below<ZDEChoppingWood>(Inactive::Include);
    return wood && !wood->hasBeenChoppped && !log.Above<ZDECharacterController>() ? &log : nullptr;
}

void ZDEMakeAxe::HoweringOver(Object*, Vec2) {
    if (!axeHasBeenMade || !targetPosition) return;
    Ref<SceneObject> log =
        Kit::FindWork(*dho, targetPosition->WorldPosition(), LayerMask::Of(PhysicsLayer::L_INTERACTIVE), LogToChop);
    if (!log) {
        if (std::exchange(hasBeenCalled, false)) StopChopping();
    } else if (!std::exchange(hasBeenCalled, true)) {
        StartRoutine(ChoppingWood(&log->Place()));
        CallLater(&ZDEMakeAxe::PlaySound, 0.2f);
    }
}

void ZDEMakeAxe::HandlePointerUp(Object*, Vec2) {
    if (axeHasBeenMade) StopChopping();
}

void ZDEMakeAxe::PlaySound() {
    Kit::PlaySound(axeOneShot);
    CallLater(&ZDEMakeAxe::PlaySound, 0.4f);
}

void ZDEMakeAxe::StopChopping() {
    StopRoutines();
    CancelCalls(&ZDEMakeAxe::PlaySound);
    Place().SetAngles({});
    Swing(0);
}

void ZDEMakeAxe::Swing(float angle) {
    if (NumOfChilds() > 0) Place().Children().front()->SetAngles({0, 0, angle});
}

Routine ZDEMakeAxe::ChoppingWood(Ref<Transform> log) {
    for (int stroke = 0; stroke < 6; ++stroke)  // down and up, three times
        for (float t : Kit::Blend(0.2f)) {
            Swing(-90 * (stroke % 2 == 0 ? t : 1 - t));
            co_await NextFrame();
        }
    hasBeenCalled = false;
    CancelCalls(&ZDEMakeAxe::PlaySound);
    if (!log) co_return;
    Transform* ground = log->Parent() ? log->Parent()->Parent() : nullptr;
    Kit::EachBelow<ZDEChoppingWood>(&log->Owner(), Inactive::Include, [&](ZDEChoppingWood& piece) {
        piece.hasBeenChoppped = true;
        piece.Place().SetParent(ground);
        piece.SetActive(true);
        piece.Draggable()->BeginDrop();
    });
    log->Owner().SetActive(false);
}

void ZDEMakeAxe::Describe(TypeBuilder<ZDEMakeAxe>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMakeAxe");
    type.Base<ZDBehaviour>();
    type.Field("targetPosition", &ZDEMakeAxe::targetPosition);
    type.Field("axeOneShot", &ZDEMakeAxe::axeOneShot);
    type.Field("nrOfComponents", &ZDEMakeAxe::nrOfComponents);
    type.Field("sock", &ZDEMakeAxe::sock);
    type.Field("axe", &ZDEMakeAxe::axe);
    type.Field("axeSprite", &ZDEMakeAxe::axeSprite);
    type.Field("axeHasBeenMade", &ZDEMakeAxe::axeHasBeenMade);
    type.Field("hasBeenCalled", &ZDEMakeAxe::hasBeenCalled);
    type.Field("handle", &ZDEMakeAxe::handle);
    type.Method("PlaySound", &ZDEMakeAxe::PlaySound);
}
template struct Registered<ZDEMakeAxe>;
