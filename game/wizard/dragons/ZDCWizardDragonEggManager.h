#pragma once
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;
class ZDCWizardDragonEggPattern;
class ZDCWizardEggDragon;
class ZDDraggableObject;
class ZDSocket;

/// The dragon's egg. When all its pieces are coloured a hammer appears, which cracks it stage by stage; a new one, if
/// somebody in another room has kept it. The baby inside is fed until it is grown, and leaves when the player does: its
/// tail is seen once in the workshop. After a cool-down the next visit finds a new egg.
class ZDCWizardDragonEggManager : public ZDBehaviour {
public:
    RSceneObject hammer;
    Ref<Transform> hammerPosition;  // with an effect below it
    std::vector<Ref<Sprite>> crackSprites;
    std::vector<Ref<SceneObject>> eggs;
    std::vector<Ref<Sprite>> tailSprites;  // the last one stays
    Ref<SceneObject> oldEgg;               // the one in the nest
    Ref<ZDSocket> hammerSocket;            // its collider is on while the egg can be struck
    Ref<SpriteRenderer> crackSr;
    Ref<ZDCWizardEggDragon> dragon;
    Ref<SpriteRenderer> tailSr;  // with an effect below it
    bool hammerOverEgg() const;
    bool showTail = false;  // at the next visit to the workshop
    int crackIndex = 0;     // the last stage shown; -1 before the first
    Ref<AudioClip> crackSound, jailBreakSound, hammeAppearsSound;
    float timeRemaining = 0;  // of the cool-down, as of its start or the last save
    float dragonCoolDown = 60;
    bool resetEgg = false;  // at the next visit
    bool hasCoolDown = false;

    void SelectEgg();
    void ResetEgg();
    void IsEverythingColored();  // if so, it brings the hammer
    void PutHammerToPos();
    void IsEggHit();  // if so, it cracks
    void Crack();
    void PunchEnded();

protected:
    void Wake() override;
    void Start() override;

private:
    bool alreadyCalled = false;  // a swing is under way
    bool isHammerDue = false;
    double currentTime = 0;  // when `timeRemaining` was true
    RoutineHandle coolDown;

    std::vector<Ref<ZDCWizardDragonEggPattern>> Pieces() const;
    Ref<ZDDraggableObject> Hammer() const;
    bool IsShellClosed() const;
    bool CanBeStruck() const;
    void HandleBeforeSave();
    void HandleAfterLoad();
    void HandleRoomChanged(RoomInformations* room);
    void HandleHammerHoldOverSocket(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleDraggableDropOverSocket(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void HandleHammerReleased(Object* sender, Vec2 position);
    void StartCoolDown();
    Routine DragonCoolDown();
    Routine TailAnimation();

    static void Describe(TypeBuilder<ZDCWizardDragonEggManager>& type);
    friend TypeAccess;
};
