#include "game/behaviours/tools/ZDEOnOverHeadFlippingObjects.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEOnOverHeadFlippingObjects::Start() {
    if (psInst) blowingEffect = psInst->ParticleSystem();
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEOnOverHeadFlippingObjects::StopEffect);
    ZDSharing::Instance().onBeforeLoad.Add(this, &ZDEOnOverHeadFlippingObjects::StopEffect);
}

void ZDEOnOverHeadFlippingObjects::OnOverSocketHold(Object*, ZDSocket* socket) {
    if (socket->socketTag != headSocket.socketTag) return;
    constexpr float Once = 0.8f;  // seconds
    Draggable()->NoteWork(Once);
    MirrorPicture((WorldPositionX() > socket->WorldPositionX()) != flipIt);
    if (!std::exchange(effectIsPlaying, true)) StartEffect();
}

void ZDEOnOverHeadFlippingObjects::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (socket->socketTag != headSocket.socketTag) return;
    effectIsPlaying = false;
    if (blowingEffect) blowingEffect->Stop();
    if (soundLoop) ac.Stop();
}

void ZDEOnOverHeadFlippingObjects::OnPointerUp(Object*, Vec2) {
    if (resetScaleOnMouseUp) MirrorPicture(false);
    StopEffect();
    effectIsPlaying = false;
}

void ZDEOnOverHeadFlippingObjects::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!forcedPositionInHand) return;
    if (socket->socketTag == leftHand.socketTag) SetScale({-1, 1});
    else if (socket->socketTag == rightHand.socketTag) SetScale({1, 1});
}

void ZDEOnOverHeadFlippingObjects::StartEffect() {
    if (soundLoop) ac.Loop(*this, sound);
    else ac.Play(*this, sound);
    if (!blowingEffect) return;
    blowingEffect->Play();
    OnPlayParticleSystem.Raise(this);
}

void ZDEOnOverHeadFlippingObjects::StopEffect() {
    ac.Stop();
    if (blowingEffect) blowingEffect->Stop();
}

void ZDEOnOverHeadFlippingObjects::MirrorPicture(bool mirrored) {
    if (Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>())
        picture->Place().SetScale({mirrored ? -1.f : 1.f, 1, 1});
}

void ZDEOnOverHeadFlippingObjects::Describe(TypeBuilder<ZDEOnOverHeadFlippingObjects>& type) {
    using Self = ZDEOnOverHeadFlippingObjects;
    type.Name("Game", "Zandrel.Extensions.ZDEOnOverHeadFlippingObjects");
    type.Base<ZDInteractive>();
    type.Event("OnPlayParticleSystem", &Self::OnPlayParticleSystem);
    type.Field("resetScaleOnMouseUp", &Self::resetScaleOnMouseUp);
    type.Field("blowingEffect", &Self::blowingEffect);
    type.Field("psInst", &Self::psInst);
    type.Field("headSocket", &Self::headSocket);
    type.Field("flipIt", &Self::flipIt);
    type.Field("soundLoop", &Self::soundLoop);
    type.Field("sound", &Self::sound);
    type.Field("forcedPositionInHand", &Self::forcedPositionInHand);
    type.Field("leftHand", &Self::leftHand);
    type.Field("rightHand", &Self::rightHand);
}
template struct Registered<ZDEOnOverHeadFlippingObjects>;
