#include "game/village/rides/ZDCVillageUnicornRide.h"
#include <utility>
#include "engine/animation/Ease.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"

static constexpr float UnicornTilt = 12;

void ZDCVillageUnicornRide::Wake() {
    clickable->OnPointerDown.Add(this, &ZDCVillageUnicornRide::HandlePointerDown);
    for (const Ref<ZDSocket>& seat : {left, right, middle}) {
        seat->OnReceivedObject.Add(this, &ZDCVillageUnicornRide::HandleReceived);
        seat->OnRemovedObject.Add(this, &ZDCVillageUnicornRide::HandleRemoved);
        seat->draggableIgnoreInterogations.Add(&ZDCVillageUnicornRide::IgnorePets);
    }
}

void ZDCVillageUnicornRide::Start() {
    soundIsPlaying = false;
    StartRoutine(WaitTillGameStarted());
}

Routine ZDCVillageUnicornRide::WaitTillGameStarted() {
    while (!ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    CalculateMovement();
}

bool ZDCVillageUnicornRide::IgnorePets(ZDDraggableObject* draggable, Vec2) {
    return bool(draggable->Owner().Get<ZDEPetController>());
}

void ZDCVillageUnicornRide::HandleReceived(Object*, ZDDraggableObject* rider) {
    if (auto doll = rider->Owner().Get<ZDECharacterController>())
        doll->OnBecameVisible.AddOnce(this, &ZDCVillageUnicornRide::HandleBecameVisible);
    CalculateMovement();
}

void ZDCVillageUnicornRide::HandleRemoved(Object*, ZDDraggableObject* rider) {
    if (auto doll = rider ? rider->Owner().Get<ZDECharacterController>() : nullptr)
        doll->OnBecameVisible.Remove(this, &ZDCVillageUnicornRide::HandleBecameVisible);
    CalculateMovement();
}

// Back from the shelf, a rider leans with its seat again.
void ZDCVillageUnicornRide::HandleBecameVisible(Object* doll) {
    if (auto* rider = dynamic_cast<Component*>(doll)) rider->Place().SetAngles({});
}

void ZDCVillageUnicornRide::CalculateMovement() {
    if (!soundIsPlaying) Tweens::Stop(&Owner());
    bool leftHasChild = left->Count() > 0, rightHasChild = right->Count() > 0, middleHasChild = middle->Count() > 0;
    if (leftHasChild == rightHasChild && (leftHasChild || middleHasChild)) {
        if (std::exchange(soundIsPlaying, true)) return;
        ac.Loop(*this, loopSound);
        Tweens::Start(&Owner(), {.kind = TweenKind::RotateTo,
                                 .to = OnlyZ(UnicornTilt),
                                 .speed = 20,
                                 .ease = Ease::InOutSine,
                                 .local = true,
                                 .then = {this, &ZDCVillageUnicornRide::LoopMovement}});
        return;
    }
    StopSound();
    soundIsPlaying = false;
    float angle = leftHasChild ? UnicornTilt : rightHasChild ? -UnicornTilt : 0;
    Tweens::Start(&Owner(), {.kind = TweenKind::RotateTo,
                             .to = OnlyZ(angle),
                             .speed = 10,
                             .ease = Ease::OutElastic,
                             .local = true,
                             .then = {this, &ZDCVillageUnicornRide::StopSound}});
}

void ZDCVillageUnicornRide::LoopMovement() {
    Tweens::Start(&Owner(), {.kind = TweenKind::RotateTo,
                             .to = OnlyZ(-UnicornTilt),
                             .speed = 20,
                             .ease = Ease::InOutSine,
                             .loop = TweenLoop::PingPong,
                             .local = true});
}

void ZDCVillageUnicornRide::StopSound() { ac.Stop(); }

void ZDCVillageUnicornRide::HandlePointerDown(Object*, Vec2) {
    Kit::LockTapsFor(clickable->Owner(), 2);
    Kit::PlaySoundAt(*this, horseSound);
}

void ZDCVillageUnicornRide::Describe(TypeBuilder<ZDCVillageUnicornRide>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageUnicornRide");
    type.Base<ZDBehaviour>();
    type.Field("loopSound", &ZDCVillageUnicornRide::loopSound);
    type.Field("horseSound", &ZDCVillageUnicornRide::horseSound);
    type.Field("left", &ZDCVillageUnicornRide::left);
    type.Field("right", &ZDCVillageUnicornRide::right);
    type.Field("middle", &ZDCVillageUnicornRide::middle);
    type.Field("soundIsPlaying", &ZDCVillageUnicornRide::soundIsPlaying);
    type.Field("clickable", &ZDCVillageUnicornRide::clickable);
    type.Method("LoopMovement", &ZDCVillageUnicornRide::LoopMovement);
    type.Method("StopSound", &ZDCVillageUnicornRide::StopSound);
}
template struct Registered<ZDCVillageUnicornRide>;
