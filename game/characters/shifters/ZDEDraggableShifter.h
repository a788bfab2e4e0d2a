#pragma once
#include <vector>
#include "engine/scene/Routine.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/ZDInteractive.h"

class ZDECharacterController;

/// Lets a thing share a socket with others: toys in a chest, flowers in a vase. It takes a free node of one of
/// the layouts in ZDEShifterDataHolder, and keeps it over a save. On a doll it follows the doll's posture.
class ZDEDraggableShifter : public ZDInteractive {
public:
    enum class CharacterBehavior : int32_t { None, Hide, Discard };

    std::vector<int> shifterIDs;  // the first that serves a socket's type is used
    CharacterBehavior behaveSit = CharacterBehavior::None;
    CharacterBehavior behaveStand = CharacterBehavior::None;
    CharacterBehavior behaveSleep = CharacterBehavior::Hide;
    Ref<ZDDraggableObject> draggable;
    std::vector<Ref<ZDSocket>> disabledSockets;  // only stored
    // The node that it lies on.
    Ref<ZDSocket> selectedSocket;
    int inShifter = -1;
    int inModule = -1;
    Delegate OnAdded, OnRemoved, OnBehaviour;

    int GetShifter(const ZDSocket* socket) const;  // its index, or -1
    void TestForShifterTarget(const ZDSocket* socket);
    bool ShouldIgnoreSocket(ZDSocket* socket);
    void Behaviour(CharState posture);
    void Behave(CharacterBehavior behaviour);
    void OnAddedToShifter();
    void OnRemovedFromShifter();

protected:
    void Wake() override;
    void OnEnabled() override;
    void Start() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDSocket> lastRegion;
    Vec2 draggableLastPosition{};  // where it left that region
    Ref<ZDECharacterController> character;
    Ref<ZDSocket> unlimitedSocket;  // whose capacity it has lifted for a frame
    int socketMaxItems = 0;         // `maxAcceptedItems` of the unlimited socket, to be given back
    bool socketDiscarding = false;  // `DiscardLastItem` of the unlimited socket, to be given back
    RoutineHandle overSocket;

    CharacterBehavior BehaviourFor(CharState posture) const;
    void RestoreCapacity();
    Routine IE_OnOverSocketExit();
    void UnsuccessfulAddition(Vec2 position);
    void FollowCharacter();
    void OnCharacterStateChange(CharState posture);
    void LeaveNode();
    void HandleLeavesPlay(Object* sender);
    void OnBeforeSave();
    void OnAfterSave();
    void OnAfterLoad();

    static void Describe(TypeBuilder<ZDEDraggableShifter>& type);
    friend TypeAccess;
};
