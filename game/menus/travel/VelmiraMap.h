#pragma once
#include <string>
#include <utility>
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/handles/RefCounter.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/menus/travel/VelmiraMapData.h"
#include "game/runtime/backkey/IHandleBackButton.h"

struct RoomInformations;
class ScriptableStringValue;
class VelmiraMapGame;
class ZDECharacterController;
class ZDUserInterface;

/// The map that the balloon climbs into. The player picks a destination, a small balloon flies there, and the trip is
/// handed over: noted in the share folder, saved, and continued in another room, scene or app, whose balloon reads
/// the note. Its object carries canvas, touch receiver and `ZDUserInterface`, and stays active while it is hidden.
class VelmiraMap : public ZDBehaviour, public IHandleBackButton {
public:
    using VelmiraMapData = ::VelmiraMapData;

    struct GameBalloonPosition {
        std::string gameName;  // a part of a scene's name
        Vec3 balloonPosition;

        static void Describe(TypeBuilder<GameBalloonPosition>& type);
    };

    Ref<SceneObject> balloon;
    std::vector<Ref<SceneObject>> baloonCharacters;  // one that has a `TexturePicture` shows its passenger's face
    Ref<Sprite> titleEnabled;
    Ref<Button> yesBuy, noBuy, backButton;
    Ref<AudioClip> flyClip;
    Ref<SceneObject> transitionObject;  // covers the screen for the hand-over, with a photograph of the real balloon
    Ref<ScriptableStringValue> coreApp;
    std::vector<GameBalloonPosition> _balloonPositions;  // the last one that fits the scene counts

    Event<> cancelPressed;
    Event<> OnMapShown;
    Event<> OnDeparture;  // a flight has ended and is about to be saved

    bool IsVisible() const { return _isVisible; }
    void Show();
    void Hide(bool canceled);
    void ExitButton();
    void JsonSave();  // writes an empty key-value record, to try out its file
    void StartBalloonHowering();
    void StopBalloonHowering();
    bool IsCoreAppOrCoreAppInstalled() const;

    bool HandlesBack() override { return _isVisible; }
    void HandleBackButton() override { ExitButton(); }

    // ---- the trip, in VelmiraMapTrip.cpp
    VelmiraMapData GetMapData() const { return VelmiraMapData::Read(); }
    bool SetMapData(const VelmiraMapData& mapData) const { return mapData.Write(); }
    void SetBaloonCharacters(const std::vector<Ref<ZDECharacterController>>& characters);
    static std::vector<std::pair<Ref<ZDECharacterController>, Vec3>> GetBaloonCharacters();
    void KeepBaloonCharacters(const std::vector<Ref<ZDECharacterController>>& aboard);  // strikes out all others
    void AnimationComplete(VelmiraMapGame* velmiraMapGame);
    void Buy();

protected:
    void Wake() override;
    void Start() override;
    void OnDestroyed() override;

private:
    bool _isVisible = false;
    RefCounter::Handle quiet;
    bool isLeaving = false;  // the next scene is on its way: nothing calls the trip off any more
    Ref<Canvas> canvas;
    Ref<TouchReceiver> touchReceiver;
    RoutineHandle hovering, handOver;
    Vec3 _initialBallonPosition;
    Vec2 baloonInitialPosition;
    RoomInformations* cameraRoom = nullptr;  // with the place in it, while the hand-over has sent the camera away
    float cameraPlace = 0;
    std::vector<Ref<VelmiraMapGame>> _velmiraMapGameBases;
    Ref<VelmiraMapGame> _pressedVelmiraMapGame;
    std::vector<Ref<ZDUserInterface>> disabledInterfaces;

    Routine YInitialize();
    Routine HowerBalloon();
    void HideOtherUI(const ZDUserInterface* myInterface);
    void ShowOtherUI();
    void AwaitChoice();
    void ChangeMapGameButtonsStatus(bool gameButtonStatus);
    void RoomChanged(RoomInformations* roomInfo);
    void RefuseToBuy() { Hide(true); }

    Routine FadeComplete();
    bool SaveTrip(const VelmiraMapGame& entry);
    void StayInScene(const std::string& roomName);
    void LeaveFor(const std::string& sceneName);
    void CallTripOff();
    void EndTransition();
    void BringCameraBack();
    void Focused(Object* sender);

    static void Describe(TypeBuilder<VelmiraMap>& type);
    friend TypeAccess;
};
