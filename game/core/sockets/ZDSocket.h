#pragma once
#include <memory>
#include <span>
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/sockets/IResponse.h"
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDAudioController;
class ZDDraggableObject;
class ZDPhysics;
class ZDSensitiveTargetBase;
struct ZDSocketTag;

/// A region that takes draggables in: a hand, a seat, a shelf place, a machine's input. It accepts by
/// tag, vote, size and room, and places the object as the object's own tag says. Any listener may take
/// the object out again, discard it or destroy it while it is being received. Children that lie in the
/// socket from the start are received in its start step, which comes after all others.
class ZDSocket : public ISensitive, public IResponse {
public:
    using GetPosition = Event<Vec2&>;

    DelegateDraggable OnBeforeReceivedObject;  // may refuse: RemoveOnBeforeRecieveObject
    DelegateDraggable OnReceivedObject;
    DelegateDraggable OnRemovedObject;
    DelegateDraggable OnDiscardObject;
    DelegateDraggable OnBeforeDiscardObject;
    DelegatePositionedDraggable OnDraggableEnterOverMe;
    DelegatePositionedDraggable OnDraggableHoldOverMe;
    DelegatePositionedDraggable OnDraggableDragOverMe;
    DelegatePositionedDraggable OnDraggableExitOverMe;
    DelegatePositionedDraggable OnDraggableDropOverMe;
    GetPosition OvverideDraggableLocalPosition;  // a listener changes the computed place
    SensitiveType socketTag;
    int maxAcceptedItems = 1;      // negative: unlimited
    bool DiscardLastItem = false;  // what comes without a finger pushes it out as well, unless the socket is full
    bool MoveAnimation = false;
    bool GoToAnchorX = false;  // off: what it receives keeps its x
    bool GoToAnchorY = false;
    bool CalcFromBase = false;               // the anchor is where the object's lowest edge stands
    float AnimSpeed = 1;                     // phases a second
    bool RemoveIfDraggableIsBigger = false;  // switches the size test on
    bool MakeShureIsInsideCollider = false;
    bool RecieveIfMiddleInside = false;
    bool ignoreWhenFull = false;  // collider off after each receive
    bool UpAnimation = false;     // lifts before it moves
    bool animateScale = false;    // shrinks to nothing on the way
    float UpDistance = 2;
    int objectsSplits = 1;  // places side by side
    Ref<AudioClip> recieveClip;
    float recieveVolume = 1;
    bool IsPlayingSoundThisReceive = false;
    Ref<ZDAudioController> audioController;
    Question<ZDSocket*, ZDDraggableObject*> CanReceive;  // one no refuses
    bool isRestoring = false;                            // a load fills it: restore the look, reward nothing; not saved

    bool Receive(ZDDraggableObject* draggable, const ZDSocketTag* tagData, bool playSound = true,
                 ZDSensitiveTargetBase* sensitiveTarget = nullptr, bool disableAnimation = false);
    bool Receive(ZDDraggableObject* draggable);  // with the object's own tag for this socket
    bool Receive(ZDDraggableObject* draggable, bool playSound);
    bool TakeBack(ZDDraggableObject* draggable, const ZDSocketTag& tag, ZDSensitiveTargetBase* target = nullptr) {
        return Receive(draggable, &tag, false, target, true);  // silent, and there at once
    }
    bool CanRecieve(ZDDraggableObject* draggable);

    /// What a finger lets go there gets the place of what lies in a place for one, which falls out.
    bool ReceiveFromFinger(ZDDraggableObject& draggable, const ZDSocketTag* tag = nullptr,
                           ZDSensitiveTargetBase* target = nullptr);
    bool HasRoomFor(const ZDDraggableObject& newcomer) const;  // free, or what lies there makes way

    bool IsFitting(ZDPhysics& physics);
    bool IsFitting(const Box& bounds);  // against the socket at scale 1
    bool IsFitting(const Box& bounds, const Box& socketBounds);

    bool Remove(ZDDraggableObject* draggable);       // false when it was not held
    bool ForceRemove(ZDDraggableObject* draggable);  // without event and reset
    void Discard(ZDDraggableObject* draggable);      // out and down; reports even what was not held
    void RemoveAll();
    void DiscardAll();
    void DiscardThings(const ZDDraggableObject* but = nullptr);  // nobody drops a baby or a pet for something else

    /// What somebody has who needs a hand for something else. While any of them lives, the hand takes no things. Nobody
    /// drops a baby or a pet for that: they stay, and can be put back. Else it is shut altogether. No save knows of it.
    struct KeptFree {
        std::shared_ptr<void> need;
        ColliderLock shut;
    };
    KeptFree KeepFree(bool isNeeded = true);  // not needed: an empty one
    void RemoveNulls();
    void RemoveOnBeforeRecieveObject(ZDDraggableObject* draggable);
    void AddToList(ZDDraggableObject* draggable);  // for what lies in place already: no test, no event, no motion

    Ref<ZDDraggableObject> GetDraggableAtIndex(int index) const;
    bool HasTag(const SensitiveType& tag) const;
    bool Holds(const ZDDraggableObject* draggable) const;
    int Count() const;
    bool IsFull() const;
    bool IsForOne() const { return maxAcceptedItems == 1 || DiscardLastItem; }
    Ref<ZDDraggableObject> FirstChild() const;
    bool AcceptMultipleObjects() const;  // unlimited
    const std::vector<Ref<ZDDraggableObject>>& DraggablesList() const;
    Ref<engine::Collider> Collider();
    Ref<ZDDraggableObject> DraggableParent() const;  // the draggable that the socket is part of

    void SortCharacters();  // spreads what it holds over its width
    using IRequireOrderAndLayerUpdate::UpdateSorting;
    void UpdateSorting();  // of what it holds
    void PlayReceiveSound(ZDDraggableObject* draggable, const ZDSocketTag* tagData);
    // What comes in sounds as well, at the same moment: together they are as loud as one.
    float VolumeOfEachVoice() const { return recieveVolume / 2; }
    static int GetClosest(std::span<const float> positions, float x);  // -1 when empty

    void DragOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void HoldOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void DropOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void EnterRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void LeaveRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;

protected:
    void Wake() override;
    void Start() override;  // runs early when something is removed before it
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    std::vector<Ref<ZDDraggableObject>> socketDraggablesList;  // in order of receiving; not saved
    bool started = false;                                      // not saved
    RoutineHandle sortRoutine;
    std::weak_ptr<void> needed;  // by whoever keeps it free

    bool MayReceive(ZDDraggableObject& newcomer);
    void ReceiveChildrenOf(Transform& place, ZDSensitiveTargetBase* target);
    bool FitsTurned(ZDDraggableObject& draggable, float angle);
    Vec2 LocalPlaceFor(ZDDraggableObject& draggable, const ZDSocketTag& tagData);
    float HeightAboveBase(ZDDraggableObject& draggable, float angle);
    ZDSocketTag TagOfPlace(ZDDraggableObject& draggable);
    bool TakeOff(ZDDraggableObject* draggable, bool withEvents);
    void EndEnterAnimation(ZDDraggableObject& draggable);

    // Runs on the game manager, so that it survives the socket being switched off.
    Routine YEnter(Ref<ZDDraggableObject> item, Vec2 position, ZDSocketTag tagData, bool playSound);
    Routine YSortCharacters();

    static void Describe(TypeBuilder<ZDSocket>& type);
    friend TypeAccess;
};
