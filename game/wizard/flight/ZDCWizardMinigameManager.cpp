#include "game/wizard/flight/ZDCWizardMinigameManager.h"
#include <string>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/render/Camera.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"
#include "game/menus/rooms/ClearOfCutout.h"
#include "game/wizard/flight/ZDCWizardMinigameMovement.h"

namespace {
constexpr std::string_view HighScoreKey = "HIGHSCORE";
const ContentName<ZDCWizardMinigameManager> FlightRoom("MinigameRoom", GameName::Room),
    AquariumRoom("Aquarium", GameName::Room);
const AnimatorName<ZDCWizardMinigameMovement> DragonStands("Default"), DragonFlaps("dragon1");

void ShowElement(const RComponent& element, bool shown) { Kit::Enable(element.GetTarget<Component>(), shown); }

void WriteNumber(const RComponent& element, int number) {
    if (Ref<Label> label = element.GetTarget<Label>()) label->text = std::to_string(number);
}

constexpr float SecondsForScore = 1;  // the finger that flew goes on tapping, and would press what comes below it

void SlideTo(SceneObject* object, float x) {
    if (object) Tweens::Start(object, {.kind = TweenKind::MoveTo, .to = OnlyX(x), .speed = 2, .ease = Ease::Linear});
}
}

float ZDCWizardMinigameManager::ViewLeft() { return ZDGameManager::Instance()->gameCamera->ViewportToWorld({0, 0}).x; }
float ZDCWizardMinigameManager::ViewRight() { return ZDGameManager::Instance()->gameCamera->ViewportToWorld({1, 0}).x; }
void ZDCWizardMinigameManager::CloudMovement(SceneObject* cloud) { SlideTo(cloud, ViewLeft() - 35); }
void ZDCWizardMinigameManager::MoveObstacles(SceneObject* obstacle) { SlideTo(obstacle, ViewLeft() - 5); }

void ZDCWizardMinigameManager::Wake() {
    Instance = this;
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardMinigameManager::HandleBeforeSave);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardMinigameManager::OnAfterLoad);
}

void ZDCWizardMinigameManager::Start() {
    score = 0;
    ReadHighScore();
    ShowScore(false);
    ShowHighScore(false);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardMinigameManager::HandleRoomChanged);
    ZDGameManager::Instance()->isUnderWay.Add(this, &ZDCWizardMinigameManager::ShouldIgnoreDayGifts);
    if (Ref<Button> button = resetButton.GetTarget<Button>()) {
        button->OnClick.RemoveAllListeners();
        button->OnClick.Add(this, &ZDCWizardMinigameManager::Restart);
    }
    DrawDragon();
}

void ZDCWizardMinigameManager::HandleRoomChanged(RoomInformations* room) {
    bool isHere = room && room->RoomName == FlightRoom;
    ShowUI(!isHere);
    ShowScore(isHere);
    for (const RSceneObject& obstacle : obstacles) {
        if (obstacle.IsAssigned()) Tweens::Stop(obstacle.Target());
        Kit::Show(obstacle.Target(), isHere);
    }
    if (isHere) return Restart();
    ShowElement(gameOver, false);
    ShowElement(resetImage, false);
    ShowHighScore(false);
    if (dragonToTap) Kit::PlayState(dragonToTap->Owner().Get<Animator>(), DragonStands);
    StopRoutines();
}

// ---- a run

void ZDCWizardMinigameManager::Restart() {
    StopScrolling();
    OfferButtons();
    DrawDragon();
    PlaceDragon();
    if (dragonToTap) dragonToTap->GetReady();
    ShowHighScore(false);
    ShowElement(resetImage, false);
    ShowElement(gameOver, false);
    Kit::Show(goToButton.Target());
    score = 0;
    WriteNumber(scoreNumberUI, score);
    LineUpObstacles(ViewRight() + 1);
    StartRoutine(GetCameraBounds());
}

// A change of room is announced before the camera has moved, so the view is measured again at the end of the frame.
Routine ZDCWizardMinigameManager::GetCameraBounds() {
    co_await EndOfFrame{};
    if (!dragonToTap) co_return;
    PlaceDragon();
    if (dragonToTap->firstClick) LineUpObstacles(ViewRight() + 1);
    Kit::PlayState(dragonToTap->Owner().Get<Animator>(), DragonFlaps);
}

/// The only way out of the room stays in view, also when that gets narrower.
void ZDCWizardMinigameManager::LateUpdate() {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    Ref<SceneObject> button = room && room->RoomName == FlightRoom ? goToButton.Target() : nullptr;
    if (!button) return;
    const float x = ViewRight() - 0.5f - ClearOfCutout::Inward(false, 0.1f);
    button->Place().SetWorldPosition({x, button->Place().WorldPosition().y, 0});
}

void ZDCWizardMinigameManager::DrawDragon() {
    for (const RComponent& entry : dragonsList)
        if (auto dragon = entry.GetTarget<ZDCWizardMinigameMovement>()) dragon->SetActive(false);
    if (auto drawn = Kit::AnyOf(dragonsList).GetTarget<ZDCWizardMinigameMovement>()) dragonToTap = drawn;
    if (dragonToTap) dragonToTap->SetActive(true);
}

void ZDCWizardMinigameManager::PlaceDragon() {
    if (!dragonToTap) return;
    dragonToTap->Place().SetWorldPosition({ViewLeft() + (ViewRight() - ViewLeft()) * 0.3f, 3.84f, 0});
    dragonToTap->SetLocalRotation(0);
}

void ZDCWizardMinigameManager::LineUpObstacles(float firstX) {
    for (int i = 0; i < Kit::Count(obstacles); ++i) {
        Ref<SceneObject> obstacle = Kit::At(obstacles, i).Target();
        if (!obstacle) continue;
        Vec3 position = obstacle->Place().WorldPosition();
        position.x = firstX + ObstacleSpacing * static_cast<float>(i);
        obstacle->Place().SetWorldPosition(position);
    }
}

void ZDCWizardMinigameManager::StartGame() {
    isDead = false;
    Kit::Hide(goToButton.Target());
}

void ZDCWizardMinigameManager::StartScrolling() {
    for (const RSceneObject& cloud : clouds) CloudMovement(cloud.Target());
    LineUpObstacles(ViewRight());
    for (const RSceneObject& obstacle : obstacles) MoveObstacles(obstacle.Target());
}

void ZDCWizardMinigameManager::StopScrolling() {
    for (const auto* list : {&obstacles, &clouds})
        for (const RSceneObject& entry : *list)
            if (entry.IsAssigned()) Tweens::Stop(entry.Target());
}

void ZDCWizardMinigameManager::UpdateScore() { WriteNumber(scoreNumberUI, ++score); }

void ZDCWizardMinigameManager::StopGame() {
    isDead = true;
    StopScrolling();
    if (score > highScoreNumber && dragonToTap) Joys::Celebrate(dragonToTap->WorldPosition());
    if (score >= highScoreNumber) {
        Settings::Set(HighScoreKey, score);
        highScoreNumber = score;
        WriteNumber(highScoreNumberUI, score);
    }
    ShowHighScore(true);
    ShowElement(resetImage, true);
    if (dragonToTap) dragonToTap->TakeTaps(false);
    Kit::Show(goToButton.Target());
    if (Ref<Button> again = resetButton.GetTarget<Button>()) again->interactable = false;
    if (Ref<SceneObject> exit = goToButton.Target()) exitLock = Kit::TapLock(*exit);
    CallLater(&ZDCWizardMinigameManager::OfferButtons, SecondsForScore);
    Kit::PlaySoundAt(*this, deadSound);
}

void ZDCWizardMinigameManager::OfferButtons() {
    CancelCalls(&ZDCWizardMinigameManager::OfferButtons);
    if (Ref<Button> again = resetButton.GetTarget<Button>()) again->interactable = true;
    exitLock = {};
}

void ZDCWizardMinigameManager::HandleBeforeSave() {
    ShowScore(false);
    ShowElement(gameOver, false);
    if (dragonToTap) dragonToTap->Freeze();
    StopRoutines();
    StopScrolling();
}

void ZDCWizardMinigameManager::OnAfterLoad() {
    ReadHighScore();
    HandleBeforeSave();
}

// ---- what is shown

void ZDCWizardMinigameManager::ReadHighScore() {
    highScoreNumber = Settings::GetInt(HighScoreKey);
    WriteNumber(highScoreNumberUI, highScoreNumber);
}

void ZDCWizardMinigameManager::ShowScore(bool shown) {
    ShowElement(scoreText, shown);
    ShowElement(scoreNumberUI, shown);
}

void ZDCWizardMinigameManager::ShowHighScore(bool shown) {
    ShowElement(highScore, shown);
    ShowElement(highScoreNumberUI, shown);
}

void ZDCWizardMinigameManager::ShowUI(bool show) { show ? ShowOtherUI() : HideOtherUI(); }

void ZDCWizardMinigameManager::HideOtherUI() { ZDUserInterface::HideAll(disabledInterfaces); }

void ZDCWizardMinigameManager::ShowOtherUI() {
    RoomInformations* aquarium = ZDGeneralGameManager::Instance()->ReturnReferencedRoom(AquariumRoom);
    if (aquarium && aquarium == ZDCameraManager::Instance()->CurrentRoom()) return;
    ZDUserInterface::ShowAgain(disabledInterfaces);
}

bool ZDCWizardMinigameManager::ShouldIgnoreDayGifts() {
    RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (!room) return false;
    Log::Info(room->RoomName);
    return room->RoomName == FlightRoom;
}

void ZDCWizardMinigameManager::Describe(TypeBuilder<ZDCWizardMinigameManager>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMinigameManager");
    type.Base<ZDBehaviour>();
    type.Field("scoreText", &ZDCWizardMinigameManager::scoreText);
    type.Field("resetButton", &ZDCWizardMinigameManager::resetButton);
    type.Field("resetImage", &ZDCWizardMinigameManager::resetImage);
    type.Field("gameOver", &ZDCWizardMinigameManager::gameOver);
    type.Field("highScore", &ZDCWizardMinigameManager::highScore);
    type.Field("highScoreNumberUI", &ZDCWizardMinigameManager::highScoreNumberUI);
    type.Field("scoreNumberUI", &ZDCWizardMinigameManager::scoreNumberUI);
    type.Field("goToButton", &ZDCWizardMinigameManager::goToButton);
    type.Field("clouds", &ZDCWizardMinigameManager::clouds);
    type.Field("obstacles", &ZDCWizardMinigameManager::obstacles);
    type.Field("dragonToTap", &ZDCWizardMinigameManager::dragonToTap);
    type.Field("dragonsList", &ZDCWizardMinigameManager::dragonsList);
    type.Field("highScoreNumber", &ZDCWizardMinigameManager::highScoreNumber);
    type.Field("deadSound", &ZDCWizardMinigameManager::deadSound);
    type.Field("isDead", &ZDCWizardMinigameManager::isDead);
    type.Method("OfferButtons", &ZDCWizardMinigameManager::OfferButtons);
    type.Method("Restart", &ZDCWizardMinigameManager::Restart);
    type.Method("StartGame", &ZDCWizardMinigameManager::StartGame);
    type.Method("StopGame", &ZDCWizardMinigameManager::StopGame);
    type.Method("UpdateScore", &ZDCWizardMinigameManager::UpdateScore);
    type.Method("ShowUI", &ZDCWizardMinigameManager::ShowUI);
    type.Method("ShowOtherUI", &ZDCWizardMinigameManager::ShowOtherUI);
    type.Method("HideOtherUI", &ZDCWizardMinigameManager::HideOtherUI);
    type.Method("ShouldIgnoreDayGifts", &ZDCWizardMinigameManager::ShouldIgnoreDayGifts);
}
template struct Registered<ZDCWizardMinigameManager>;
