#pragma once
#include <string>
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Voice.h"

class VelmiraMap;
class ZDClickableObject;
class ZDECharacterController;
class ZDEInstantiateParticleSystem;

/// Takes three dolls and a bag of things up to the map, and lands with them wherever the trip ends. Every location has
/// its own balloon, saved with its room; there is only one bag, which travels as dolls do. After each load the balloon
/// fetches the bag and whoever the map lists. Colliders are only locked, so no save holds a balloon that is out of
/// order.
class ZDCHotAirBalloon : public ZDBehaviour {
public:
    static constexpr int MostPassengers = 3, BagWeightLimit = 7;
    static constexpr float RestHeight = 1.94f, ArrivalHeight = 7, ClimbHeight = 10;
    static constexpr Vec3 BagPlace{-1.681f, 0.178f, 0};  // beside the basket's socket

    struct BagItem {
        Ref<ZDDraggableObject> draggable;
        int32_t weight = 0;  // 1, and 1 for each thing in a backpack

        BagItem() = default;
        explicit BagItem(ZDDraggableObject* thing);
        static void Describe(TypeBuilder<BagItem>& type);
    };

    std::vector<BagItem> bagInventory;  // oldest first
    Ref<ZDSocket> charSocket;           // the basket; without a limit, because an arrival may find dolls in it
    Ref<ZDSocket> frontCharSocket;      // where fingers put dolls
    Ref<ZDSocket> bagSocket;
    Ref<SceneObject> balloon;  // the part that rises
    Ref<ZDClickableObject> takeOffButton, fireButton;
    Ref<Transform> sacks;  // child i is the socket for `sack[i]`
    Ref<ZDEInstantiateParticleSystem> psPos;
    RoomInformations balloonSceneLocation;
    Ref<AudioClip> riseSound, fallSound, poofSound;
    Ref<SceneObject> ps;  // the puff in which a thing leaves a passenger's hand
    std::vector<RSceneObject> sack;
    RoomInformations callRoom;  // where take-off was pressed
    float balloonSceneLocationPercent = 1;
    bool isOn = false;      // the burner
    bool goodToGo = false;  // from the press until the top of the climb
    std::vector<Ref<ZDDraggableObject>> discardItems;
    int32_t bagID = 0;

    Ref<VelmiraMap> MapManager();
    static Ref<Transform> GetWings(const ZDBehaviour& character);
    void BeginItemDrop(ZDDraggableObject* draggable);
    static bool CheckScene(const std::string& sceneName);

    // ---- flying, in ZDCHotAirBalloonFlight.cpp
    void RotateFireButton();
    void TakeOff();
    void LandBalloon();
    void PutSacksBack();

    // ---- the bag, in ZDCHotAirBalloonBag.cpp
    void CalculateDiscardItems(int count);
    float CalculateNewScale(ZDDraggableObject* draggable);

protected:
    void Start() override;

private:
    Ref<VelmiraMap> mapManager;
    RoutineHandle arrival;                           // from a load until its passengers are seated
    std::vector<Ref<ZDDraggableObject>> travelling;  // from a hand to the bag
    ColliderLock takeOffLock, fireLock;
    std::vector<ColliderLock> sackLocks, socketLocks;
    Kit::Voice flightVoice;

    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void WatchHands(Object* sender, ZDDraggableObject* passenger);  // from now on, also after the trip
    bool Board(ZDDraggableObject& draggable);                       // a doll, if there is a free seat
    void PackHeld(Object* sender, ZDDraggableObject* held);         // into the bag; somebody beside who holds him
    void CharSocket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    std::vector<Ref<ZDECharacterController>> Passengers() const;
    static void Spread(const ZDSocket& place, float width);
    void ArrangeBag();
    void AfterLoad();
    Routine WaitNextFrameAfterLoad();
    void Arrive();
    void ArriveBeforePause(Object* sender);
    bool Seat(ZDECharacterController& doll, Vec3 offset);
    void BeforeGoToOtherGame();

    bool IsInBalloonRoom() const;
    bool IsUnderWay();
    void HandleFireButton(Object* sender, Vec2 position);
    void SetFire();
    void HandleTakeOffButton(Object* sender, Vec2 position);
    Routine LetSacksGo();
    void MoveBalloon(float height, void (ZDCHotAirBalloon::*then)());
    void GoToMap();
    void CancelPressed();
    void EnableTakeOffButton();
    void HandleOnRoomChanged(RoomInformations* room);
    void StopAll();

    void FetchBag();
    void ListenToBag();
    bool BagSocket_DraggableIgnoreInterogations(ZDDraggableObject* draggable, Vec2 position);
    void HandleBagBeforeReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleBagReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleBagRemoved(Object* sender, ZDDraggableObject* draggable);
    Routine DiscardItem();
    void ThrowOut();
    Routine TeleportToBag(Ref<ZDDraggableObject> draggable);
    bool FindBag();
    bool PutInBag(ZDDraggableObject& draggable);
    void LockSockets();
    void FinishPacking();

    static void Describe(TypeBuilder<ZDCHotAirBalloon>& type);
    friend TypeAccess;
};
