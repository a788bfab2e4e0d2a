#include "game/behaviours/effects/ZDEOnReceiveParticleSystem.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEOnReceiveParticleSystem::Start() {
    Fill(myDraggable);
    if (FillFromCildren(myPs) && myPs->ParticleSystem())
        myParticleRenderer = myPs->ParticleSystem()->Owner().Get<ParticleRenderer>();
    OnEnabled();
}

// Deactivation stops particles, and a spawner may have filled the socket before this one started.
void ZDEOnReceiveParticleSystem::OnEnabled() {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) OnOverSocketRecieve(this, socket);
}

void ZDEOnReceiveParticleSystem::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!Kit::IsOfType(socket, mySockets)) return;
    holder = socket->DraggableParent();
    if (holder) holder->OnPointerDrag.AddOnce(this, &ZDEOnReceiveParticleSystem::ParentPointerDrag);
    Kit::PlayEffect(myPs);
    UpdateMe(socket->SortingOrder(), socket->SortingLayerID());
}

void ZDEOnReceiveParticleSystem::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (!Kit::IsOfType(socket, mySockets)) return;
    if (holder) holder->OnPointerDrag.Remove(this, &ZDEOnReceiveParticleSystem::ParentPointerDrag);
    holder = nullptr;
    Kit::StopEffect(myPs);
}

void ZDEOnReceiveParticleSystem::OnPointerDrag(Object*, Vec2) {
    if (myDraggable) UpdateMe(myDraggable->SortingOrder(), myDraggable->SortingLayerID());
}

void ZDEOnReceiveParticleSystem::ParentPointerDrag(Object*, Vec2) {
    if (holder) UpdateMe(holder->SortingOrder(), holder->SortingLayerID());
}

void ZDEOnReceiveParticleSystem::UpdateMe(int sortOrder, int sortingLayerID) {
    if (!myParticleRenderer) return;
    myParticleRenderer->sortingOrder = sortOrder + 1;
    myParticleRenderer->sortingLayer = sortingLayerID;
}

void ZDEOnReceiveParticleSystem::Describe(TypeBuilder<ZDEOnReceiveParticleSystem>& type) {
    type.Name("Game", "Zandrel.Custom.ZDEOnReceiveParticleSystem");
    type.Base<ZDInteractive>();
    type.Field("mySockets", &ZDEOnReceiveParticleSystem::mySockets);
}
template struct Registered<ZDEOnReceiveParticleSystem>;
