#include "game/household/fittings/ZDEFlashLight.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

bool ZDEFlashLight::IsHand(const ZDSocket* socket) const {
    return socket && (socket->socketTag == leftHand.socketTag || socket->socketTag == rightHand.socketTag);
}

void ZDEFlashLight::Switch(bool isOn) {
    Kit::Enable(lightSprite, isOn);
    aud.Play(*this, leftHand.enterClip ? leftHand.enterClip : rightHand.enterClip);
}

void ZDEFlashLight::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (IsHand(socket) && !socket->isRestoring) Switch(true);
}

void ZDEFlashLight::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (IsHand(socket)) Switch(false);
}

void ZDEFlashLight::OnTapped(Object*, Vec2) {
    if (lightSprite && IsHand(Kit::SocketOf(*this))) Switch(!lightSprite->IsEnabled());
}

void ZDEFlashLight::Describe(TypeBuilder<ZDEFlashLight>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFlashLight");
    type.Base<ZDInteractive>();
    type.Field("leftHand", &ZDEFlashLight::leftHand);
    type.Field("rightHand", &ZDEFlashLight::rightHand);
    type.Field("lightSprite", &ZDEFlashLight::lightSprite);
}
template struct Registered<ZDEFlashLight>;
