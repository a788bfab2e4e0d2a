#include "game/fairy/lamp/ZDCFairyMagicEffect.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDCVelmiraEaseTypes.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCFairyMagicEffect> LampRoom("ParentsRoom", GameName::Room);

namespace {
constexpr float LampRise = 1.6f;
constexpr float RainbowHiddenZ = -32000;  // the near plane

void PutAtDepth(Transform& place, float z) { place.SetPosition({place.Position().x, place.Position().y, z}); }

Ref<SpriteRenderer> PictureOfMoon(SceneObject* moon) {
    return moon ? moon->Below<SpriteRenderer>(Inactive::Include) : nullptr;
}

void SetGlowing(ParticleSystem* glow, bool on) {
    if (!glow) return;
    if (on) glow->Play();
    else glow->Stop();
}
}

void ZDCFairyMagicEffect::Start() {
    if (!reflector) return Kit::ReportSetUp("The gem lamp has no reflector.", this);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyMagicEffect::ZDSharing_OnAfterLoad);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCFairyMagicEffect::ZDSharing_OnBeforeSave);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCFairyMagicEffect::ZDCameraManager_Instance_onRoomChanged);
    beginPosition = reflector->Place().Position();
    if (moon) moonAngles = moon->Place().Angles();
    if (rainbow) rainbowAngles = rainbow->Place().Angles();
    for (SceneObjectWithString& gem : gems) gem.ac.Loop(*this, gem.effectSound, 0);
    StartRoutine(YFindSocket());
}

// ---- the socket

Routine ZDCFairyMagicEffect::YFindSocket() {
    while (!rSocket.IsAssigned()) co_await NextFrame();
    ListenToSocket();
}

// A load replaces the socket, and fills the new one before the lamp can listen. The gem found there wakes no lamp that
// was put out.
void ZDCFairyMagicEffect::ListenToSocket() {
    Ref<ZDSocket> found = rSocket.GetTarget<ZDSocket>();
    if (found == sock || !found) return;
    if (sock) {
        sock->OnReceivedObject.Remove(this, &ZDCFairyMagicEffect::Sock_OnReceivedObject);
        sock->OnRemovedObject.Remove(this, &ZDCFairyMagicEffect::Sock_OnRemovedObject);
    }
    sock = found;
    sock->OnReceivedObject.Add(this, &ZDCFairyMagicEffect::Sock_OnReceivedObject);
    sock->OnRemovedObject.Add(this, &ZDCFairyMagicEffect::Sock_OnRemovedObject);
    if (!Gem()) return Sock_OnRemovedObject(sock, nullptr);
    mainAc.Stop();
    EnableGemEffect();
}

Ref<ZDDraggableObject> ZDCFairyMagicEffect::Gem() const { return sock ? sock->FirstChild() : nullptr; }
bool ZDCFairyMagicEffect::HasGem() const { return Gem(); }

void ZDCFairyMagicEffect::Sock_OnReceivedObject(Object*, ZDDraggableObject*) {
    mainAc.Stop();
    if (isOn) EnableGemEffect();
    else Switch(true);
}

void ZDCFairyMagicEffect::Sock_OnRemovedObject(Object*, ZDDraggableObject*) {
    DisableAllGemEffect();
    reflector->sprite = defaultReflector;
    if (isOn) mainAc.Loop(*this, levitateSound);
}

void ZDCFairyMagicEffect::ZDSharing_OnAfterLoad() {
    if (rSocket.IsAssigned()) ListenToSocket();
    else Log::Info("ZDCFairyMagicEffect : rSocket is null.", this);
}

// ---- rising, floating and sinking

void ZDCFairyMagicEffect::OnPointerDown(Object*, Vec2) {
    if (reflector && !moveLock) Switch(!isOn);
}

void ZDCFairyMagicEffect::ZDCameraManager_Instance_onRoomChanged(RoomInformations* info) {
    if (info && info->RoomName == LampRoom) Settle();
}

void ZDCFairyMagicEffect::ZDSharing_OnBeforeSave() {
    if (!isOn) Settle();
}

float ZDCFairyMagicEffect::Height() const { return beginPosition.y + (isOn ? LampRise : 0); }

void ZDCFairyMagicEffect::StopFloating() {
    StopRoutine(floating);
    Tweens::Stop(&reflector->Owner());
    if (isOn) return;
    mainAc.Stop();
    StopFades();
    Kit::Hide(moon);
    if (reflection) reflection->color = {1, 1, 1, 0};
}

void ZDCFairyMagicEffect::Switch(bool on) {
    isOn = on;
    moveLock = Kit::TapLock(reflector->Owner());
    StopFloating();
    Tweens::Start(&reflector->Owner(), {.to = OnlyY(Height()),
                                        .ease = Ease::OutSine,
                                        .local = true,
                                        .then = {this, &ZDCFairyMagicEffect::EnableBoxCollider, on}});
}

void ZDCFairyMagicEffect::Settle() {
    StopFloating();
    reflector->Place().SetPosition({beginPosition.x, Height(), beginPosition.z});
    EnableBoxCollider(isOn);
}

void ZDCFairyMagicEffect::EnableBoxCollider(bool shouldHover) {
    moveLock = {};
    if (!shouldHover) {
        DisableAllGemEffect();
        if (!Gem()) reflector->sprite = defaultReflector;
        return;
    }
    if (Gem()) EnableGemEffect();
    else mainAc.Loop(*this, levitateSound);
    floating = StartRoutine(RotatingAndHoweringTogether());
}

Routine ZDCFairyMagicEffect::RotatingAndHoweringTogether() {
    for (bool down = true;; down = !down)
        for (float t : Kit::Blend(1)) {
            float dip = ZDCVelmiraEaseTypes::EaseInOutQuad(down ? t : 1 - t, 0, 1, 1);
            reflector->Place().SetPosition({beginPosition.x, Height() - 0.2f * dip, beginPosition.z});
            if (moon) moon->Place().SetAngles(moonAngles - Vec3{0, 0, 2 * dip});
            if (rainbow) rainbow->Place().SetAngles(rainbowAngles - Vec3{0, 0, 2 * dip});
            co_await NextFrame();
        }
}

void ZDCFairyMagicEffect::Howering(float tempY) {
    Tweens::Start(&reflector->Owner(), {.to = OnlyY(reflector->Place().WorldPosition().y + tempY),
                                        .ease = Ease::InOutSine,
                                        .then = {this, &ZDCFairyMagicEffect::Howering, -tempY}});
}

// ---- what the gems show

ZDCFairyMagicEffect::SceneObjectWithString* ZDCFairyMagicEffect::GetEffectByName(const std::string& effectName) {
    for (SceneObjectWithString& gem : gems)
        if (Kit::NameContains(effectName, gem.gemName)) return &gem;
    return nullptr;
}

void ZDCFairyMagicEffect::EnableGemEffect() {
    SceneObjectWithString* gem = Gem() ? GetEffectByName(Gem()->Owner().name) : nullptr;
    if (!HasGem()) DisableAllGemEffect();
    if (!gem) return Log::Info("Effect is null.", this);
    reflector->sprite = gem->reflectorSprite;
    if (!isOn) return;

    gem->ac.SetVolume(1);
    StopFades();
    bool isRed = gem->Is("red");
    SetGlowing(glow, !isRed);
    SetGlowing(rainbowGlow, isRed);
    Kit::Show(rainbow, isRed);
    Kit::Show(gem->gemEffect);
    if (isRed) {
        if (rainbow) rainbowAnimation = StartRoutine(RainbowAnimation());
        return;
    }
    if (gem->Is("green")) moonAnimation = StartRoutine(MoonAnimation());
    if (gem->Is("green") || gem->Is("blue")) fadeInAnimation = StartRoutine(FadeInAnimation(gem->gemEffect));
    RotateRainbow(2);
    RotateMoon(2);
    if (glow) glow->color = Color(gem->glowColor);
}

void ZDCFairyMagicEffect::DisableAllGemEffect() {
    SetGlowing(glow, false);
    SetGlowing(rainbowGlow, false);
    for (SceneObjectWithString& gem : gems) {
        gem.ac.SetVolume(0);
        if (gem.Is("green") || gem.Is("blue")) Kit::SetAlpha(gem.gemEffect, 0);
        Kit::Hide(gem.gemEffect);
    }
    StopFades();
    for (SceneObject* sky : {rainbow.Get(), moon.Get()}) {
        if (sky) Tweens::Stop(sky);
        Kit::Hide(sky);
    }
    if (rainbow) PutAtDepth(rainbow->Place(), RainbowHiddenZ);
    if (auto picture = PictureOfMoon(moon)) picture->color.a = 0;
    if (reflection) Kit::Hide(&reflection->Owner());
}

void ZDCFairyMagicEffect::StopFades() {
    for (RoutineHandle* fade : {&rainbowAnimation, &moonAnimation, &fadeInAnimation})
        StopRoutine(std::exchange(*fade, {}));
}

void ZDCFairyMagicEffect::RotateRainbow(float tempY) { Swing(rainbow, tempY, &ZDCFairyMagicEffect::RotateRainbow); }

void ZDCFairyMagicEffect::RotateMoon(float tempY) { Swing(moon, tempY, &ZDCFairyMagicEffect::RotateMoon); }

void ZDCFairyMagicEffect::Swing(SceneObject* object, float degrees, void (ZDCFairyMagicEffect::*again)(float)) {
    if (!object) return;
    Tweens::Start(object, {.kind = TweenKind::RotateTo,
                           .to = OnlyZ(object->Place().Angles().z + degrees),
                           .ease = Ease::InOutSine,
                           .then = {this, again, -degrees}});
}

Routine ZDCFairyMagicEffect::RainbowAnimation() {
    for (float t : Kit::Blend(2.25f, Ease::OutSine)) {
        PutAtDepth(rainbow->Place(), RainbowHiddenZ + t);
        co_await NextFrame();
    }
}

Routine ZDCFairyMagicEffect::MoonAnimation() {
    Kit::Show(moon);
    if (reflection) Kit::Show(&reflection->Owner());
    Ref<SpriteRenderer> picture = PictureOfMoon(moon);
    for (float t : Kit::Blend(2.25f, Ease::InOutSine)) {
        if (picture) picture->color.a = t;
        if (reflection) reflection->color.a = 0.4f * t;
        co_await NextFrame();
    }
}

// The alpha heads for 255, and drawing limits it to 1: the effect is fully there after about a second.
Routine ZDCFairyMagicEffect::FadeInAnimation(Ref<SceneObject> effect) {
    for (float t : Kit::Blend(25, Ease::InOutSine)) {
        Kit::SetAlpha(effect, 255 * t);
        co_await NextFrame();
    }
}

void ZDCFairyMagicEffect::Describe(TypeBuilder<ZDCFairyMagicEffect>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyMagicEffect");
    type.Base<ZDInteractive>();
    type.Field("isOn", &ZDCFairyMagicEffect::isOn);
    type.Field("reflector", &ZDCFairyMagicEffect::reflector);
    type.Field("gems", &ZDCFairyMagicEffect::gems);
    type.Field("defaultReflector", &ZDCFairyMagicEffect::defaultReflector);
    type.Field("levitateSound", &ZDCFairyMagicEffect::levitateSound);
    type.WorkedOut("hasAcceptedSmth", &ZDCFairyMagicEffect::HasGem);
    type.Field("rainbow", &ZDCFairyMagicEffect::rainbow);
    type.Field("moon", &ZDCFairyMagicEffect::moon);
    type.Field("glow", &ZDCFairyMagicEffect::glow);
    type.Field("rainbowGlow", &ZDCFairyMagicEffect::rainbowGlow);
    type.Field("reflectionLookAtPoints", &ZDCFairyMagicEffect::reflectionLookAtPoints);
    type.Field("reflection", &ZDCFairyMagicEffect::reflection);
    type.Field("rSocket", &ZDCFairyMagicEffect::rSocket);
    type.Method("EnableGemEffect", &ZDCFairyMagicEffect::EnableGemEffect);
    type.Method("DisableAllGemEffect", &ZDCFairyMagicEffect::DisableAllGemEffect);
    type.Method("EnableBoxCollider", &ZDCFairyMagicEffect::EnableBoxCollider);
    type.Method("RotateRainbow", &ZDCFairyMagicEffect::RotateRainbow);
    type.Method("RotateMoon", &ZDCFairyMagicEffect::RotateMoon);
    type.Method("Howering", &ZDCFairyMagicEffect::Howering);
}
template struct Registered<ZDCFairyMagicEffect>;

void ZDCFairyMagicEffect::SceneObjectWithString::Describe(TypeBuilder<SceneObjectWithString>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyMagicEffect+SceneObjectWithString");
    type.Field("gemName", &SceneObjectWithString::gemName);
    type.Field("gemEffect", &SceneObjectWithString::gemEffect);
    type.Field("reflectorSprite", &SceneObjectWithString::reflectorSprite);
    type.Field("glowColor", &SceneObjectWithString::glowColor);
    type.Field("effectSound", &SceneObjectWithString::effectSound);
}
template struct Registered<ZDCFairyMagicEffect::SceneObjectWithString>;
