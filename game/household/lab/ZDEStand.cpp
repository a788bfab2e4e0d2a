#include "game/household/lab/ZDEStand.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEFlask.h"
#include "game/household/lab/ZDEBurner.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEStand::Start() {
    flask = nullptr;  // the sockets start later, and tell what they really hold
    burner = nullptr;
    underSocket->OnReceivedObject.Add(this, &ZDEStand::HandleReceivedUnderSocket);
    underSocket->OnRemovedObject.Add(this, &ZDEStand::HandleRemovedUnderSocket);
    overSocket->OnReceivedObject.Add(this, &ZDEStand::HandleReceivedOverSocket);
    overSocket->OnRemovedObject.Add(this, &ZDEStand::HandleRemovedOverSocket);
}

void ZDEStand::HandleReceivedUnderSocket(Object*, ZDDraggableObject* draggable) {
    if (!draggable->Fill(burner)) return;
    burner->burnerSwitch->OnPointerDown.AddOnce(this, &ZDEStand::HandleSwitchDown);
    if (burner->isOn) StartExperiment();
}

void ZDEStand::HandleReceivedOverSocket(Object*, ZDDraggableObject* draggable) {
    draggable->Fill(flask);
    if (burner && burner->isOn) StartExperiment();
}

void ZDEStand::HandleRemovedUnderSocket(Object*, ZDDraggableObject*) {
    if (burner) burner->burnerSwitch->OnPointerDown.Remove(this, &ZDEStand::HandleSwitchDown);
    StopExperiment();
    burner = nullptr;
}

void ZDEStand::HandleRemovedOverSocket(Object*, ZDDraggableObject*) {
    StopExperiment();
    flask = nullptr;
}

// The burner has heard the press before the stand does.
void ZDEStand::HandleSwitchDown(Object*, Vec2) {
    if (burner && burner->isOn) StartExperiment();
    else StopExperiment();
}

void ZDEStand::StartExperiment() {
    if (!flask) return;
    SetSmoke(*flask);
    CallLater(&ZDEStand::StartSmoke, 1.2f);
    CallLater(&ZDEStand::Explode, 5);
}

void ZDEStand::StopExperiment() {
    StopSmoke();
    CancelCalls(&ZDEStand::Explode);
    CancelCalls(&ZDEStand::StartSmoke);
}

void ZDEStand::SetSmoke(const ZDEFlask& heated) {
    if (smoke) Kit::TintEffects(&smoke->Owner(), heated.particleColour);
}

void ZDEStand::StartSmoke() {
    Kit::PlayEffect(smoke);
    bubbleAc.Loop(*this, bubblingSound);
}

void ZDEStand::StopSmoke() {
    Kit::StopEffect(smoke);
    bubbleAc.Stop();
}

void ZDEStand::Explode() {
    if (!flask) return;
    Kit::RestartEffect(explosion);
    StopSmoke();
    DestroyThis();
    Kit::PlaySoundAt(*this, explosionSound);
}

void ZDEStand::DestroyThis() {
    Ref<ZDEFlask> burst = std::exchange(flask, nullptr);
    if (Ref<ZDDraggableObject> draggable = burst ? burst->Owner().Get<ZDDraggableObject>() : nullptr)
        draggable->DestroyMe();
}

void ZDEStand::Describe(TypeBuilder<ZDEStand>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStand");
    type.Base<ZDBehaviour>();
    type.Field("bubblingSound", &ZDEStand::bubblingSound);
    type.Field("explosionSound", &ZDEStand::explosionSound);
    type.Field("underSocket", &ZDEStand::underSocket);
    type.Field("overSocket", &ZDEStand::overSocket);
    type.Field("explosion", &ZDEStand::explosion);
    type.Field("smoke", &ZDEStand::smoke);
    type.Field("flask", &ZDEStand::flask);
    type.Field("burner", &ZDEStand::burner);
    type.Method("StartExperiment", &ZDEStand::StartExperiment);
    type.Method("StopExperiment", &ZDEStand::StopExperiment);
    type.Method("StartSmoke", &ZDEStand::StartSmoke);
    type.Method("StopSmoke", &ZDEStand::StopSmoke);
    type.Method("Explode", &ZDEStand::Explode);
}
template struct Registered<ZDEStand>;
