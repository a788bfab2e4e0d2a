#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDInteractive.h"

class ZDCFairyOwlMiniGame;
struct RoomInformations;

/// The owl. A tap lets the darkness close in and then starts the search. Leaving the room or a save ends it at any
/// moment, so nothing of a search is ever stored.
class ZDCFairyOwlStarter : public ZDInteractive {
public:
    Ref<Transform> hole;  // the darkness while it closes in
    Ref<ZDCFairyOwlMiniGame> minigame;
    Ref<SceneObject> eyesInTheDark;
    Ref<AudioClip> startGame;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    RoutineHandle stretchRoutine;

    bool IsSearching();
    Routine StretchInAnimation();
    void ZDCameraManager_Instance_onRoomChanged(RoomInformations* info);
    void ZDSharing_OnBeforeSave() { EndSearch(); }
    void EndSearch();

    static void Describe(TypeBuilder<ZDCFairyOwlStarter>& type);
    friend TypeAccess;
};
