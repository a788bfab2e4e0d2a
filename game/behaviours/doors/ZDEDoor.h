#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// A door that opens after `clickNum` taps and closes with one, by the animator states "open1" and "close1".
/// With `door1` and `door2` it is no door itself, but drives these two leaves.
class ZDEDoor : public ZDBehaviour {
public:
    std::vector<Vec2> size, offset;  // of the box collider: closed, open
    bool isControlled = false;       // ignores its own taps: a leaf of a pair, or locked by a machine
    bool doubleOpen = false;         // a tap on either leaf moves both
    Ref<ZDEDoor> door1, door2;
    Ref<ZDEDoor> openWhenThis;  // is tapped along with this one
    Ref<AudioClip> clickSound, openSound, closeSound;
    int clickNum = 1;
    int curClick = 0;
    bool open = false;
    Delegate onOpening, onClosing;  // by taps only

    bool isOpen() const { return open; }
    Ref<Animator> Anim();
    Ref<ZDClickableObject> Click();
    float CloseTime();  // the length of the animator's state

    // At once, without events, also when controlled.
    void Open(bool sound);
    void Close(bool sound);

    void OpenSound();
    void CloseSound();
    void ClickSound();
    /// Compares the state's length in seconds with the share of it that is over: a state of 0.5 s
    /// is busy for 0.25 s, one of 2 s for 4 s.
    static bool IsPlaying(const Animator* animator);
    void NextState();      // one tap, ignored while it is busy
    void ResetCollider();  // for clip events

    void HandleClick(Object* sender, Vec2 position);
    void HandleDoor1(Object* sender, Vec2 position);
    void HandleDoor2(Object* sender, Vec2 position);

protected:
    void Start() override;

private:
    Ref<ZDClickableObject> _cl;
    Ref<Animator> _anim;
    bool leavesAreSet = false;  // saved: after the first start each leaf remembers for itself
    bool isPassingOn = false;   // doors may name each other

    void StartPair();

    static void Describe(TypeBuilder<ZDEDoor>& type);
    friend TypeAccess;
};
