#include "game/village/fair/ZDCVillageBarrelGame.h"
#include <utility>
#include "engine/animation/Ease.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"
#include "game/runtime/boot/SplashAnimation.h"
#include "game/village/fair/ZDCVillageBarrelBall.h"

namespace {
constexpr float TankRestX = 0.15f, TankHitX = 0;
constexpr float ChairUpY = 1.15f, ChairDownY = -0.19f;
}

void ZDCVillageBarrelGame::Start() {
    chairSocket = chair->Below<ZDSocket>();
    if (isWaitingForBall) return;
    // Saved in the middle of a dunk.
    SetLocalPositionX(TankRestX);
    Vec3 seat = chair->Place().Position();
    chair->Place().SetPosition({seat.x, ChairUpY, seat.z});
    Kit::FlipBook(splashAnimation).HideAll();
    CloseTheBarrel();
}

void ZDCVillageBarrelGame::CollisionBegan(const Collision&) { Dunk(); }
void ZDCVillageBarrelGame::TriggerBegan(Collider&, Collider& other) {
    if (other.Owner().Get<ZDCVillageBarrelBall>()) Dunk();
}

void ZDCVillageBarrelGame::Dunk() {
    if (!std::exchange(isWaitingForBall, false)) return;
    Kit::Show(barrelTop);
    Tweens::Start(&Owner(), {.to = OnlyX(TankHitX), .speed = 0.2f, .ease = Ease::OutElastic, .local = true});
    Tweens::Start(chair, {.to = OnlyY(ChairDownY), .speed = 2, .ease = Ease::OutBounce, .local = true});
    Kit::PlaySoundAt(*this, splashSound);
    StartRoutine(SplashAnimation());
    SoakRider();
}

void ZDCVillageBarrelGame::SoakRider() {
    if (Ref<ZDECharacterController> doll =
            chairSocket ? chairSocket->Owner().Below<ZDECharacterController>() : nullptr) {
        doll->EmptyHands();
        if (doll->socketData.accesory) doll->socketData.accesory->DiscardAll();
        Joys::Celebrate(doll->WorldPosition());
    }
    if (Ref<ZDEEmotions> emotions = chair->Below<ZDEEmotions>()) {
        emotions->UpdateFace(0);
        Kit::PlaySound(Kit::At(emotions->datas, 0).clip);
        Kit::PlaySound(emotions->selectClip);
    }
}

Routine ZDCVillageBarrelGame::SplashAnimation() {
    co_await Seconds(0.2f);
    Kit::FlipBook frames(splashAnimation);
    co_await frames.Forward(*this, 0.09f);
    frames.HideAll();
    CallLater(&ZDCVillageBarrelGame::ResetBarrelGame, 3);
}

void ZDCVillageBarrelGame::ResetBarrelGame() {
    Tweens::Start(&Owner(), {.to = OnlyX(TankRestX), .speed = 0.5f, .ease = Ease::OutSine, .local = true});
    Tweens::Start(chair, {.to = OnlyY(ChairUpY),
                          .speed = 2,
                          .ease = Ease::Linear,
                          .local = true,
                          .then = {this, &ZDCVillageBarrelGame::CloseTheBarrel}});
}

void ZDCVillageBarrelGame::CloseTheBarrel() {
    Kit::Hide(barrelTop);
    isWaitingForBall = true;
}

void ZDCVillageBarrelGame::Describe(TypeBuilder<ZDCVillageBarrelGame>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageBarrelGame");
    type.Base<ZDBehaviour, ContactReceiver>();
    type.Field("chair", &ZDCVillageBarrelGame::chair);
    type.Field("splashAnimation", &ZDCVillageBarrelGame::splashAnimation);
    type.Field("barrelTop", &ZDCVillageBarrelGame::barrelTop);
    type.Field("splashSound", &ZDCVillageBarrelGame::splashSound);
    type.Field("isWaitingForBall", &ZDCVillageBarrelGame::isWaitingForBall);
    type.Method("ResetBarrelGame", &ZDCVillageBarrelGame::ResetBarrelGame);
    type.Method("CloseTheBarrel", &ZDCVillageBarrelGame::CloseTheBarrel);
}
template struct Registered<ZDCVillageBarrelGame>;
