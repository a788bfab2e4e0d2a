#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

struct RoomInformations;
class ZDCWizardMinigameMovement;
class ZDUserInterface;

/// The flying game: each tap lifts a dragon while gates and clouds slide past. A run is ready until the first tap and
/// over at the first crash; none outlives a save. The best score is kept in the settings, for all slots.
class ZDCWizardMinigameManager : public ZDBehaviour {
public:
    static inline Ref<ZDCWizardMinigameManager> Instance;
    static inline int score = 0;
    static constexpr float ObstacleSpacing = 5;

    RComponent scoreText, resetButton, resetImage, gameOver, highScore, highScoreNumberUI, scoreNumberUI;
    RSceneObject goToButton;           // leads out of the room
    std::vector<RSceneObject> clouds;  // all scenery that slides
    std::vector<RSceneObject> obstacles;
    Ref<ZDCWizardMinigameMovement> dragonToTap;  // of this run
    std::vector<RComponent> dragonsList;
    int highScoreNumber = 0;
    Ref<AudioClip> deadSound;
    bool isDead = false;  // from a crash until the first tap of the next run

    static float ViewLeft();
    static float ViewRight();
    static void CloudMovement(SceneObject* cloud);
    static void MoveObstacles(SceneObject* obstacle);

    void Restart();
    void StartGame();
    void StartScrolling();
    void StopGame();
    void UpdateScore();
    void ShowUI(bool show);
    void ShowOtherUI();
    void HideOtherUI();
    bool ShouldIgnoreDayGifts();  // and whatever else the game begins by itself

protected:
    void Wake() override;
    void Start() override;
    void LateUpdate() override;

private:
    std::vector<Ref<ZDUserInterface>> disabledInterfaces;
    Kit::TapLock exitLock;

    void HandleRoomChanged(RoomInformations* room);
    void HandleBeforeSave();
    void OnAfterLoad();
    void ReadHighScore();
    void ShowScore(bool shown);
    void ShowHighScore(bool shown);
    void DrawDragon();
    void PlaceDragon();
    void LineUpObstacles(float firstX);
    void StopScrolling();
    void OfferButtons();
    Routine GetCameraBounds();

    static void Describe(TypeBuilder<ZDCWizardMinigameManager>& type);
    friend TypeAccess;
};
