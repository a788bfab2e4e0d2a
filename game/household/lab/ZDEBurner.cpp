#include "game/household/lab/ZDEBurner.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/lab/ZDEStand.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDEBurner::Start() {
    burnerSwitch->OnPointerDown.Add(this, &ZDEBurner::HandleTurningOnOff);
    if (Fill(dho)) dho->OnDestroyEvent.Add(this, &ZDEBurner::HandleSentAway);
}

// It may have been saved, or shut away in a cupboard, while it burned.
void ZDEBurner::OnEnabled() { UpdateFlameSound(); }

void ZDEBurner::HandleTurningOnOff(Object*, Vec2) {
    isOn = !isOn;
    Kit::PlaySoundAt(*this, onSound);
    UpdateFlameSound();
    SwitchSprites();

    if (!Kit::IsOfType(Kit::SocketOf(*this), underSocket.socketTag.name)) return;
    Ref<ZDEStand> stand = Owner().Above<ZDEStand>();
    if (!stand || stand->overSocket->Count() == 0) return;
    if (isOn) stand->CallLater(&ZDEStand::Explode, 3);
    else stand->CancelCalls();
}

void ZDEBurner::UpdateFlameSound() {
    if (isOn) fireAc.Loop(*this, fireLoopSound);
    else fireAc.Stop();
}

void ZDEBurner::SwitchSprites() {
    Kit::EachBelow<SpriteRenderer>(&burnerSwitch->Owner(), Inactive::Include,
                                   [](SpriteRenderer& picture) { picture.SetEnabled(!picture.IsEnabled()); });
}

void ZDEBurner::HandleSentAway(Object*) {
    if (isOn) burnerSwitch->SimulatePointerDown(WorldPosition());
}

void ZDEBurner::Describe(TypeBuilder<ZDEBurner>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBurner");
    type.Base<ZDBehaviour>();
    type.Field("underSocket", &ZDEBurner::underSocket);
    type.Field("burnerSwitch", &ZDEBurner::burnerSwitch);
    type.Field("onSound", &ZDEBurner::onSound);
    type.Field("fireLoopSound", &ZDEBurner::fireLoopSound);
    type.Field("isOn", &ZDEBurner::isOn);
}
template struct Registered<ZDEBurner>;
