#include "game/village/fair/ZDCVillageClownGame.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"

static constexpr float ClownDownY = 2.042f, ClownUpY = 2.689f;

void ZDCVillageClownGame::Start() {
    balloonSr = balloon->Owner().Below<SpriteRenderer>();
    FillFromCildren(spawner);
    FillFromCildren(toySocket);
    toySocket->OnRemovedObject.Add(this, &ZDCVillageClownGame::HandleRemovedObject);

    // A save may have caught him on his way, or the balloon in its burst.
    blewUp = bool(toySocket->Owner().Below<ZDDraggableObject>());
    SetLocalPositionY(blewUp ? ClownUpY : ClownDownY);
    Kit::FlipBook(balloonSr, balloonStates).Show(0);
}

void ZDCVillageClownGame::FillBalloon() {
    if (blewUp) return;
    if (balloon->Scale().x <= 1) {
        inflateAc.Loop(*this, inflateSound);
        balloon->SetScale(balloon->Scale() + Vec3{0.02f, 0.02f, 0});
        return;
    }
    StopSound();
    StartRoutine(BlowUpBalloon());
    blewUp = true;
}

void ZDCVillageClownGame::StopSound() { inflateAc.Stop(); }

Routine ZDCVillageClownGame::BlowUpBalloon() {
    Kit::PlaySoundAt(*this, popSound);
    Joys::Celebrate(balloon->WorldPosition());
    Kit::FlipBook frames(balloonSr, balloonStates);
    co_await frames.Play(*this, 1, 3, 0.083f);
    balloon->SetScale({0.001f, 0.001f, 1});
    frames.Show(0);
    co_await Seconds(1);
    if (spawner) GivePresent();
    else blewUp = false;
}

void ZDCVillageClownGame::GivePresent() {
    if (!spawner->GenerateNewItem()) return FillableAgain();
    Kit::PlaySoundAt(*this, movingSound);
    Tweens::Start(&Owner(), {.to = OnlyY(ClownUpY), .speed = 0.5f, .local = true});
}

void ZDCVillageClownGame::HandleRemovedObject(Object*, ZDDraggableObject*) { PresentTaken(); }

void ZDCVillageClownGame::PresentTaken() {
    Kit::PlaySoundAt(*this, movingSound);
    Tweens::Start(
        &Owner(),
        {.to = OnlyY(ClownDownY), .speed = 0.5f, .local = true, .then = {this, &ZDCVillageClownGame::FillableAgain}});
}

void ZDCVillageClownGame::FillableAgain() { blewUp = false; }

void ZDCVillageClownGame::Describe(TypeBuilder<ZDCVillageClownGame>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageClownGame");
    type.Base<ZDBehaviour>();
    type.Field("balloon", &ZDCVillageClownGame::balloon);
    type.Field("balloonStates", &ZDCVillageClownGame::balloonStates);
    type.Field("inflateSound", &ZDCVillageClownGame::inflateSound);
    type.Field("popSound", &ZDCVillageClownGame::popSound);
    type.Field("movingSound", &ZDCVillageClownGame::movingSound);
    type.Method("FillBalloon", &ZDCVillageClownGame::FillBalloon);
    type.Method("StopSound", &ZDCVillageClownGame::StopSound);
    type.Method("FillableAgain", &ZDCVillageClownGame::FillableAgain);
}
template struct Registered<ZDCVillageClownGame>;
