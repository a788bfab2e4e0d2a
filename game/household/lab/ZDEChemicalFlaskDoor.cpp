#include "game/household/lab/ZDEChemicalFlaskDoor.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/drinks/ZDEWaterSpriteController.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Hsv.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static constexpr float WorthDrinking = 0.8f;

void ZDEChemicalFlaskDoor::Start() {
    sock->OnReceivedObject.Add(this, &ZDEChemicalFlaskDoor::SocketOnReceive);
    sock->OnRemovedObject.Add(this, &ZDEChemicalFlaskDoor::SocketOnRemove);
    Kit::Enable(blockClickable, false);  // a save may have come in the middle of a drink
    StartRoutine(YShowRestored());
}

// Behind a shut door the socket is asleep and knows nothing of its flask, so its children are asked.
Routine ZDEChemicalFlaskDoor::YShowRestored() {
    while (!openedState.IsAssigned()) co_await NextFrame();
    ShowInside(sock->Owner().Below<ZDDraggableObject>(Inactive::Include));
    if (auto liquid = sock->Owner().Below<ZDEWaterSpriteController>(Inactive::Include)) {
        PlayHueEffect(liquid->color());
        liquid->fill = 0;
    }
}

void ZDEChemicalFlaskDoor::SocketOnReceive(Object*, ZDDraggableObject* flask) {
    ShowInside(true);
    Ref<ZDEWaterSpriteController> liquid = flask->Owner().Below<ZDEWaterSpriteController>();
    if (!liquid || liquid->fill <= WorthDrinking || sock->isRestoring) return;
    StartRoutine(Drinking(liquid));
    Log::Info(std::to_string(Kit::HueOf(liquid->color()) * 255), this);
    PlayHueEffect(liquid->color());
}

void ZDEChemicalFlaskDoor::SocketOnRemove(Object*, ZDDraggableObject*) {
    StopRoutines();
    Kit::Enable(blockClickable, false);
    ShowInside(false);
}

Routine ZDEChemicalFlaskDoor::Drinking(Ref<ZDEWaterSpriteController> liquid) {
    Kit::TapLock flaskLock(liquid->Owner().Above<ZDDraggableObject>()->Owner());
    ColliderLock doorLock;
    if (doorCollider) doorLock = doorCollider->Lock();
    Kit::Enable(blockClickable);
    float start = liquid->fill;
    co_await Seconds(1);
    for (float t : Kit::Blend(1)) {
        if (liquid) liquid->fill = start * (1 - t);
        co_await NextFrame();
    }
    Kit::Enable(blockClickable, false);
}

void ZDEChemicalFlaskDoor::ShowInside(bool withFlask) {
    Ref<SceneObject> inside = openedState.Target();
    if (Ref<SpriteRenderer> picture = inside ? inside->Get<SpriteRenderer>() : nullptr)
        picture->sprite = withFlask ? openedStateWithFlask : openedStateWithoutFlask;
}

void ZDEChemicalFlaskDoor::PlayHueEffect(const Color& color) {
    const std::string_view hue = Kit::NameOfHue(color);
    auto play = [&](std::string_view name, ZDEInstantiateParticleSystem* effect, AudioClip* sound) {
        if (hue != name) return;
        Log::Info(std::string(name), this);
        Kit::RestartEffect(effect);
        Kit::PlaySoundAt(*this, sound);
    };
    play("blue", blue, blueSound);
    play("green", green, greenSound);
    play("yellow", yellow, yellowSound);
    play("purple", purple, purpleSound);
    play("red", red, redSound);
}

void ZDEChemicalFlaskDoor::Describe(TypeBuilder<ZDEChemicalFlaskDoor>& type) {
    using Self = ZDEChemicalFlaskDoor;
    type.Name("Game", "Zandrel.Extensions.ZDEChemicalFlaskDoor");
    type.Base<ZDBehaviour>();
    type.Field("sock", &Self::sock);
    type.Field("blue", &Self::blue);
    type.Field("green", &Self::green);
    type.Field("yellow", &Self::yellow);
    type.Field("purple", &Self::purple);
    type.Field("red", &Self::red);
    type.Field("blueSound", &Self::blueSound);
    type.Field("greenSound", &Self::greenSound);
    type.Field("yellowSound", &Self::yellowSound);
    type.Field("purpleSound", &Self::purpleSound);
    type.Field("redSound", &Self::redSound);
    type.Field("doorCollider", &Self::doorCollider);
    type.Field("blockClickable", &Self::blockClickable);
    type.Field("openedState", &Self::openedState);
    type.Field("openedStateWithFlask", &Self::openedStateWithFlask);
    type.Field("openedStateWithoutFlask", &Self::openedStateWithoutFlask);
}
template struct Registered<ZDEChemicalFlaskDoor>;
