#include "game/toys/tournament/ZDEJoust.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/parking/ZDEVisibility.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Blend.h"
#include "game/kit/Objects.h"
#include "game/kit/Rest.h"
#include "game/kit/Slerp.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/menus/currency/Joys.h"
#include "game/toys/tournament/ZDEArmory.h"

namespace {
constexpr float ChargeTime = 0.5f, ReturnTime = 3, BannerTime = 5;
constexpr float BannerAside = 1.9f;  // of where the winner rides home to

Ref<ZDECharacterController> DollIn(const ZDDraggableObject& rider) {
    return rider.Owner().Get<ZDECharacterController>();
}

// Not what a baby on her arm holds.
void TurnGear(ZDDraggableObject* rider, void (ZDEArmory::*turn)(ZDSocket*)) {
    Kit::EachBelow<ZDEArmory>(rider ? &rider->Owner() : nullptr, Inactive::Skip, [&](ZDEArmory& gear) {
        Ref<ZDSocket> hand = gear.Owner().Above<ZDSocket>();
        if (hand && hand->Owner().Above<ZDDraggableObject>().Get() == rider) (gear.*turn)(hand);
    });
}

// Only the joust's own effects: a rider's shampoo or torch is no part of the show.
template <class F> void EachClashEffect(const SceneObject& joust, F act) {
    Kit::EachBelow<ParticleSystem>(&joust, Inactive::Skip, [&](ParticleSystem& effect) {
        if (!effect.Owner().Above<ZDDraggableObject>()) act(effect);
    });
}
}

void ZDEJoust::Start() {
    joust->OnPointerDown.Add(this, &ZDEJoust::DuelHandler);
    leftHorseSocket->OnReceivedObject.Add(this, &ZDEJoust::LeftReceive);
    leftHorseSocket->OnRemovedObject.Add(this, &ZDEJoust::LeftRemove);
    rightHorseSocket->OnReceivedObject.Add(this, &ZDEJoust::RightReceive);
    rightHorseSocket->OnRemovedObject.Add(this, &ZDEJoust::RightRemove);
    if (endLeftGlobal == Vec3{}) endLeftGlobal = leftHorse->WorldPosition();
    if (endRightGlobal == Vec3{}) endRightGlobal = rightHorse->WorldPosition();
    ZDGameManager::Instance()->isUnderWay.Add(this, &ZDEJoust::IsDuel);
    Kit::RestNowAndBeforeSaves(this, &ZDEJoust::Rest);
}

// ---- riders

void ZDEJoust::LeftReceive(Object*, ZDDraggableObject* draggable) { TurnGear(draggable, &ZDEArmory::ChangeRotation); }
void ZDEJoust::RightReceive(Object*, ZDDraggableObject* draggable) { TurnGear(draggable, &ZDEArmory::ChangeRotation); }
void ZDEJoust::LeftRemove(Object*, ZDDraggableObject* draggable) { Dismount(draggable); }
void ZDEJoust::RightRemove(Object*, ZDDraggableObject* draggable) { Dismount(draggable); }

// No finger gets a rider off in a duel, but a pair of skates does. The horses run on without it.
void ZDEJoust::Dismount(ZDDraggableObject* rider) {
    TurnGear(rider, &ZDEArmory::ChangeRotationBack);
    for (Duellist& duellist : duellists)
        if (duellist.rider.Get() == rider) duellist.lock = {};
}

void ZDEJoust::DisableEnableBoxColliders(bool setActive) {
    for (Duellist& duellist : duellists)
        if (duellist.rider)
            duellist.lock = setActive ? ColliderLock() : duellist.rider->Physics()->DraggableCollider()->Lock();
}

int ZDEJoust::NumbersOfArmory(const Transform& horse) {
    int count = 0;
    Kit::EachBelow<ZDEArmory>(&horse.Owner(), Inactive::Skip, [&](ZDEArmory&) { ++count; });
    return count;
}

// ---- the duel

void ZDEJoust::DuelHandler(Object*, Vec2) {
    if (!duellists.empty() || !leftHorseSocket->FirstChild() || !rightHorseSocket->FirstChild()) return;
    StopRoutines();
    HideBanners();
    Kit::PlaySound(horseWhining);
    for (const Ref<ZDSocket>& saddle : {leftHorseSocket, rightHorseSocket}) {
        duellists.push_back({saddle->FirstChild(), {}});
        ZDECharacterController::FetchPassengers(*saddle);
        if (auto doll = DollIn(*duellists.back().rider)) doll->addToMenu = false;
    }
    StartRoutine(Moving());
}

Routine ZDEJoust::Moving() {
    Kit::TapLock lock(joust->Owner());
    DisableEnableBoxColliders(false);
    endLeftGlobal = leftHorse->WorldPosition();
    endRightGlobal = rightHorse->WorldPosition();
    Kit::PlaySound(horseRun);
    for (float t : Kit::Blend(ChargeTime)) {
        leftHorse->SetWorldPosition(Kit::Slerp(endLeftGlobal, leftImpactPlace->WorldPosition(), t));
        rightHorse->SetWorldPosition(Kit::Slerp(endRightGlobal, rightImpactPlace->WorldPosition(), t));
        co_await NextFrame();
    }
    Clash();
    for (float t : Kit::Blend(ReturnTime)) {
        leftHorse->SetWorldPosition(Kit::Slerp(leftImpactPlace->WorldPosition(), endLeftGlobal, t));
        rightHorse->SetWorldPosition(Kit::Slerp(rightImpactPlace->WorldPosition(), endRightGlobal, t));
        co_await NextFrame();
    }
    EndDuel();
}

void ZDEJoust::Clash() {
    EachClashEffect(Owner(), [](ParticleSystem& effect) { effect.Play(false); });
    Ref<SpriteRenderer> winner = Chance().Below(0, 100) >= 51 ? leftWinner : rightWinner;
    Kit::PlaySound(horseImpact);
    if (!winner) return;
    winner->Owner().SetActive(true);
    HangBeside(*winner, winner == leftWinner ? endLeftGlobal.x - BannerAside : endRightGlobal.x + BannerAside);
    StartRoutine(FadeOut(winner));
    Joys::Celebrate(winner->Place().WorldPosition());
}

// Beside the winner's head, and all of it in view: a tablet is narrower than the lists.
void ZDEJoust::HangBeside(SpriteRenderer& banner, float wanted) {
    Rectangle view = ZDCameraBounds::Instance()->Rect();
    float half = banner.WorldBounds().extents.x;
    float x = std::max(view.xMin() + half, std::min(wanted, view.xMax() - half));
    Vec3 place = banner.Place().WorldPosition();
    banner.Place().SetWorldPosition({x, place.y, place.z});
}

Routine ZDEJoust::FadeOut(Ref<SpriteRenderer> winner) {
    for (float t : Kit::Blend(BannerTime)) {
        winner->color.a = 1 - t;
        co_await NextFrame();
    }
    HideBanners();
}

void ZDEJoust::EndDuel() {
    leftHorse->SetWorldPosition(endLeftGlobal);
    rightHorse->SetWorldPosition(endRightGlobal);
    for (const Duellist& duellist : duellists) {
        Ref<ZDECharacterController> doll = duellist.rider ? DollIn(*duellist.rider) : nullptr;
        if (!doll) continue;
        doll->addToMenu = true;
        // A rider that the view has left meanwhile reports it anew, and is parked.
        doll->Visibility()->isVisibleStatus = ZDEVisibility::VisibleStatus::Visible;
    }
    duellists.clear();
}

void ZDEJoust::HideBanners() {
    for (const Ref<SpriteRenderer>& banner : {leftWinner, rightWinner}) {
        if (!banner) continue;
        banner->color.a = 1;
        banner->Owner().SetActive(false);
    }
}

void ZDEJoust::Rest() {
    StopRoutines();
    HideBanners();
    EndDuel();
    EachClashEffect(Owner(), [](ParticleSystem& effect) {
        effect.Stop(false);
        effect.Clear(false);
    });
}

void ZDEJoust::Describe(TypeBuilder<ZDEJoust>& type) {
    using Self = ZDEJoust;
    type.Name("Game", "Zandrel.Extensions.ZDEJoust");
    type.Base<ZDBehaviour>();
    type.Field("horseWhining", &Self::horseWhining);
    type.Field("horseRun", &Self::horseRun);
    type.Field("horseImpact", &Self::horseImpact);
    type.Field("leftHorse", &Self::leftHorse);
    type.Field("leftImpactPlace", &Self::leftImpactPlace);
    type.Field("leftHorseSocket", &Self::leftHorseSocket);
    type.Field("rightHorse", &Self::rightHorse);
    type.Field("rightImpactPlace", &Self::rightImpactPlace);
    type.Field("rightHorseSocket", &Self::rightHorseSocket);
    type.Field("joust", &Self::joust);
    type.Field("endLeftGlobal", &Self::endLeftGlobal);
    type.Field("endRightGlobal", &Self::endRightGlobal);
    type.Field("leftWinner", &Self::leftWinner);
    type.Field("rightWinner", &Self::rightWinner);
    type.Method("DuelHandler", &Self::DuelHandler);
}
template struct Registered<ZDEJoust>;
