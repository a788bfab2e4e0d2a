#include "game/characters/care/ZDESticker.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDESticker::Start() {
    sprites = Owner().Below<ZDSprites>(Inactive::Include);
    if (!sprites) return KillMe();
    if (!effect) Fill(effect);
    Draggable()->OnDestroyEvent.Add(this, &ZDESticker::HandleLeavesPlay);
}

void ZDESticker::OnOverSocketEnter(Object*, ZDSocket* socket) { currentSocket = socket; }
void ZDESticker::OnOverSocketExit(Object*, ZDSocket*) { currentSocket = nullptr; }

// Peeled off, it is no longer shrunk, tilted and mirrored for the cheek.
void ZDESticker::OnPointerDown(Object*, Vec2) {
    if (std::exchange(state, State::none) == State::none) return;
    SetLocalRotation(0);
    SetScale({1, 1});
}

// A release over a socket that it only senses reports no exit. Remembered, that face would take it from anywhere.
void ZDESticker::OnPointerUp(Object*, Vec2) {
    CheckIfAble();
    currentSocket = nullptr;
}

void ZDESticker::HandleLeavesPlay(Object*) { state = State::none; }

void ZDESticker::CheckIfAble() {
    if (!currentSocket || currentSocket->socketTag != myTag || currentSocket->Count() > 0) return;
    Ref<ZDECharacterController> doll = currentSocket->Owner().Above<ZDECharacterController>();
    if (doll && doll->visualData.makeupRenderer) CheckSide(doll->visualData.makeupRenderer);
}

void ZDESticker::CheckSide(SpriteRenderer* makeup) {
    Execute(makeup, makeup->Place().WorldPosition().x > WorldPositionX() ? State::left : State::right);
}

void ZDESticker::Execute(SpriteRenderer* makeup, State newState) {
    RemoveLast(makeup, newState);
    auto side = static_cast<float>(newState);
    ZDUtilities::SetParent(*this, makeup);
    SetLocalRotation(rotation * side);
    SetScale({scale.x * side, scale.y});
    Place().SetPosition({std::abs(offset.x) * side, offset.y, offset.z});
    state = newState;

    ZDDraggableObject& draggable = *Draggable();
    draggable.StayPut();  // not out of the simulation, or no finger would find it again
    draggable.UpdateSorting(110, SpriteLayer::S_INTERACTIVE);
    PlayParticleSystem();
    PlaySound();
    OnStickerApplied.Raise();
}

void ZDESticker::RemoveLast(SpriteRenderer* makeup, State myState) {
    Kit::EachBelow<ZDESticker>(&makeup->Owner(), Inactive::Skip, [&](ZDESticker& other) {
        if (&other != this && (reserveBothSide || other.reserveBothSide || other.state == myState))
            other.Draggable()->DestroyMe();
    });
}

void ZDESticker::PlayParticleSystem() { Kit::PlayEffect(effect); }
void ZDESticker::PlaySound() { soundController.Play(*this, sound); }
void ZDESticker::KillMe() { SetEnabled(false); }

Routine ZDESticker::DestroyCreatedPs(Ref<ParticleSystem> particleSystem, float delay) {
    co_await Seconds(delay);
    if (particleSystem) Destroy(&particleSystem->Owner());
}

Color ZDESticker::AverageColorFromTexture(const Texture& texture) {
    int64_t red = 0, green = 0, blue = 0;
    for (int y = 0; y < texture.Height(); ++y)
        for (int x = 0; x < texture.Width(); ++x) {
            Color pixel = texture.PixelAt(x, y);
            red += std::lround(pixel.r * 255), green += std::lround(pixel.g * 255), blue += std::lround(pixel.b * 255);
        }
    int64_t count = std::max(1, texture.Width() * texture.Height());
    auto mean = [&](int64_t sum) { return static_cast<float>(sum / count) / 255; };
    return {mean(red), mean(green), mean(blue), 1};
}

void Describe(TypeBuilder<ZDESticker::State>& type) {
    using enum ZDESticker::State;
    type.Name("Game", "Zandrel.Extensions.ZDESticker+State");
    type.Choice("none", none);
    type.Choice("left", left);
    type.Choice("right", right);
}
template struct Registered<ZDESticker::State>;

void ZDESticker::Describe(TypeBuilder<ZDESticker>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESticker");
    type.Base<ZDInteractive>();
    type.Field("myTag", &ZDESticker::myTag);
    type.Field("offset", &ZDESticker::offset);
    type.Field("scale", &ZDESticker::scale);
    type.Field("rotation", &ZDESticker::rotation);
    type.Field("state", &ZDESticker::state);
    type.Field("reserveBothSide", &ZDESticker::reserveBothSide);
    type.Field("effect", &ZDESticker::effect);
    type.Field("sound", &ZDESticker::sound);
    type.Method("CheckIfAble", &ZDESticker::CheckIfAble);
    type.Method("PlayParticleSystem", &ZDESticker::PlayParticleSystem);
    type.Method("PlaySound", &ZDESticker::PlaySound);
    type.Method("KillMe", &ZDESticker::KillMe);
}
template struct Registered<ZDESticker>;
