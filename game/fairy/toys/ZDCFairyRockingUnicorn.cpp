#include "game/fairy/toys/ZDCFairyRockingUnicorn.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDCFairyRockingUnicorn> UnicornRoom("KidsRoom", GameName::Room);

void ZDCFairyRockingUnicorn::Start() {
    if (!unicornSocket || !unicorn) return;
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCFairyRockingUnicorn::Instance_onRoomChanged);
    for (const Ref<ZDSocket>& seat : {unicornSocket, rearSocket}) {
        if (!seat) continue;
        seat->OnReceivedObject.Add(this, &ZDCFairyRockingUnicorn::UnicornSocket_OnReceivedObject);
        seat->OnRemovedObject.Add(this, &ZDCFairyRockingUnicorn::UnicornSocket_OnRemovedObject);
    }
}

int ZDCFairyRockingUnicorn::Riders() const { return unicornSocket->Count() + (rearSocket ? rearSocket->Count() : 0); }

void ZDCFairyRockingUnicorn::UnicornSocket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable) {
    // After a load the ride waits for the room to be shown. Who gets on beside another one rides along.
    auto* seat = dynamic_cast<ZDSocket*>(sender);
    if (seat && !seat->isRestoring && Riders() == 1) StartRide();
    if (auto rider = draggable->Owner().Get<ZDECharacterController>())
        rider->OnBecameVisible.AddOnce(this, &ZDCFairyRockingUnicorn::Zdcontr_OnBecameVisible);
}

void ZDCFairyRockingUnicorn::UnicornSocket_OnRemovedObject(Object*, ZDDraggableObject* draggable) {
    if (Riders() == 0) {
        StopRide();
        StopRoutines();
        Silence();
    }
    if (auto rider = draggable->Owner().Get<ZDECharacterController>())
        rider->OnBecameVisible.Remove(this, &ZDCFairyRockingUnicorn::Zdcontr_OnBecameVisible);
}

// The swing is relative, so every ride begins at rest: otherwise the unicorn would wander off.
void ZDCFairyRockingUnicorn::Instance_onRoomChanged(RoomInformations* info) {
    StopRoutines();
    Tweens::Stop(unicorn);
    unicorn->Place().SetAngles({});
    unicorn->Place().SetPosition({defaultPos.x, defaultPos.y, 0});
    Silence();
    if (Riders() > 0 && info && info->RoomName == UnicornRoom) StartRide();
}

void ZDCFairyRockingUnicorn::Zdcontr_OnBecameVisible(Object* sender) {
    if (auto* rider = dynamic_cast<Component*>(sender)) rider->Place().SetAngles({});
    Log::Info("lezerozva");
}

void ZDCFairyRockingUnicorn::StartRide() {
    StartRoutine(SetAndGo());
    ac.Loop(*this, sound);
    StartRoutine(Shoot());
}

void ZDCFairyRockingUnicorn::StopRide() {
    if (!unicorn) return;
    Tweens::Stop(unicorn);
    Tweens::Start(unicorn, {.to = Vec3{defaultPos, 0}, .time = 0.2f, .ease = Ease::Linear, .local = true});
    Tweens::Start(unicorn, {.kind = TweenKind::RotateTo, .to = Vec3{}, .time = 0.2f, .ease = Ease::Linear});
}

void ZDCFairyRockingUnicorn::Silence() {
    Kit::StopEffect(hornPos);
    for (Kit::Voice* voice : {&ac, &ps1, &ps2}) voice->Stop();
}

static void RockUnicorn(SceneObject* unicorn, float angle, float way, TweenLoop loop) {
    Tweens::Start(unicorn, {.kind = TweenKind::RotateTo, .to = Vec3{0, 0, angle}, .ease = Ease::Linear, .loop = loop});
    Tweens::Start(
        unicorn,
        {.kind = TweenKind::MoveBy, .to = Vec3{way, 0, 0}, .ease = Ease::Linear, .loop = loop, .ownAxes = false});
}

Routine ZDCFairyRockingUnicorn::SetAndGo() {
    RockUnicorn(unicorn, -20, 0.3f, TweenLoop::None);
    co_await Seconds(1);
    RockUnicorn(unicorn, 20, -0.5f, TweenLoop::PingPong);
    Kit::PlayEffect(hornPos);
}

Routine ZDCFairyRockingUnicorn::Shoot() {
    co_await Seconds(1);
    for (;;) {
        if (!ps1.IsPlaying()) ps1.Play(*this, sp1);
        co_await Seconds(1.5f);
        if (!ps2.IsPlaying()) ps2.Play(*this, sp2);
        co_await Seconds(3.5f);
    }
}

void ZDCFairyRockingUnicorn::Describe(TypeBuilder<ZDCFairyRockingUnicorn>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRockingUnicorn");
    type.Base<ZDResponse>();
    type.Field("unicornSocket", &ZDCFairyRockingUnicorn::unicornSocket);
    type.Field("rearSocket", &ZDCFairyRockingUnicorn::rearSocket);
    type.Field("unicorn", &ZDCFairyRockingUnicorn::unicorn);
    type.Field("hornPos", &ZDCFairyRockingUnicorn::hornPos);
    type.Field("defaultPos", &ZDCFairyRockingUnicorn::defaultPos);
    type.Field("sound", &ZDCFairyRockingUnicorn::sound);
    type.Field("sp1", &ZDCFairyRockingUnicorn::sp1);
    type.Field("sp2", &ZDCFairyRockingUnicorn::sp2);
    type.Method("StopRide", &ZDCFairyRockingUnicorn::StopRide);
}
template struct Registered<ZDCFairyRockingUnicorn>;
