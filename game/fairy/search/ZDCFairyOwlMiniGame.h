#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDCFairyMiniGamePets;
class ZDClickableObject;
class ZDEInstantiateParticleSystem;
class ZDUserInterface;
struct RoomInformations;

/// The owl's search. The room is dark but for a light under the finger, and pets peep out in turn. Each that is caught
/// goes onto its silhouette in the menu; a full menu earns two prizes. Its object is active exactly while a search
/// runs, and stands among the room's fixed things.
class ZDCFairyOwlMiniGame : public ZDBehaviour {
public:
    Ref<AudioClip> finishedGame, exitButtonSound, gameMusicLoop;
    std::vector<Ref<ZDCFairyMiniGamePets>> pets;           // all below this object
    std::vector<Ref<ZDCFairyMiniGamePets>> availablePets;  // those that may peep out next
    std::vector<Ref<ZDCFairyMiniGamePets>> spawnedPets;    // stored only
    Ref<Sprite> withHole, withNoHole;
    Ref<SpriteRenderer> srWithHole;  // the darkness
    Vec2 minMaxX{}, minMaxY{};       // how far the light goes, in the world
    Ref<Transform> hole;             // the middle of the light
    Ref<ZDClickableObject> dcho;     // the darkness takes all fingers that find no pet
    Ref<ZDClickableObject> exitButton;
    Ref<SceneObject> animalMenu;
    Ref<SceneObject> popUp;
    Ref<SceneObject> wonFloatingGem;
    Ref<ZDEInstantiateParticleSystem> greenGemSmoke;
    RComponent rClickSpawner;  // hands out the prizes
    Ref<SceneObject> eyesInTheDark;

    bool IsBeingPlayed() const { return Active(); }
    bool PopUpIsActive() const;
    static bool IsItsRoom(const RoomInformations* room);

    void PlayGame();
    void ResetMiniGame();  // ends a search, puts everything back, and hands out what is won
    void SetSpriteWithHole();
    void ShowPopUp();
    void SetPopUpAlwaysMiddle();
    void HideOtherUI();
    void ShowOtherUI();
    Ref<ZDCFairyMiniGamePets> ClosestPet();  // the one in the light, if any

protected:
    void Start() override;

private:
    Kit::Voice ac{Kit::Voice::Heard::Everywhere};
    std::vector<Ref<SceneObject>> allDraggables;  // hidden for the search
    std::vector<Ref<ZDUserInterface>> disabledInterfaces;
    Vec3 defaultPosition{};  // of the light

    void ShowLight(bool isOn);
    void HideLooseThings(Inactive inactive);
    Routine HideNewcomers();
    void ShowLooseThings();
    Routine SpawnRandomPetv2();
    Routine KeepOnScreen(Ref<Transform> part, Vec2 place);
    Routine MoveGemToPlace();
    void GivePrizes();

    void LetLitPetBeTapped();  // also one that peeps out where the light rests already

    void OnPointerHold(Object* sender, Vec2 position);
    void Dcho_OnPointerDown(Object* sender, Vec2 position);
    void ExitButton_OnPointerDown(Object* sender, Vec2 position);
    void Pet_OnFound(Object* sender);
    void ZDCameraManager_Instance_onRoomChanged(RoomInformations* info);

    static void Describe(TypeBuilder<ZDCFairyOwlMiniGame>& type);
    friend TypeAccess;
};
