#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

class ObjectUniqueTag;
struct RoomInformations;
class ZDAudioController;
class ZDClickableObject;
class ZDDraggableObject;
class ZDECharacterController;
class ZDSocket;

/// A lock among the children of a doll or a thing. While its tag is locked it is shown, and its parent takes nothing
/// and no finger can pick it up; when the tag opens, it vanishes with a burst. A parent that is only tapped stays
/// tappable. When the tag closes, the parent leaves all that a child has given it, and whoever had it, but no finger
/// and no hand before they let go. A doll waits on the shelf, a thing where it started.
class BaseUnlockButton : public ZDBehaviour {
public:
    bool isUnlocked = false;  // the state last applied
    Ref<ObjectUniqueTag> objectTag;
    bool shouldMoveToMenu = true;  // the next unlock makes the doll this game's
    Ref<Sprite> availableSprite, grayedSprite;
    bool isAtCharacterFeetPosition = false;
    Vec3 customLocalPosition{};
    Ref<AudioClip> characterUnlockSound;
    Event<bool> OnUnlockedStateChanged;
    bool isInteractable = false;

    const std::string& InitialGame();  // the app that the locked thing came from
    void SetInitialGame(std::string app) { _initialGame = std::move(app); }
    bool CheckInitialGame();  // whether that is this app

    virtual bool ShouldBeUnlocked() const;
    virtual bool CanInteract() const;
    void RefreshState();

protected:
    Ref<SpriteRenderer> spriteState;
    Ref<ZDClickableObject> clickable;

    void Wake() override { InitialGame(); }
    void Start() override;
    void Update() override;

    virtual void Clicked(Object* sender, Vec2 position) = 0;
    virtual void MoveButtonBackAndUnlock();
    virtual void MoveButtonAndLock(bool moveToMenu);
    virtual void RefreshInteractState();
    virtual void PlayParticleEffect();
    virtual void Unlock(bool showParticle);

    Ref<ZDECharacterController> Character() const;  // the parent, if that is a doll
    void ShowButton(bool shown);

private:
    std::string _initialGame;
    static constexpr double SecondsBetweenLooks = 0.5;
    double nextLook = 0;
    static inline Ref<ZDAudioController> _controller;  // locks that open together share one sound

    void DoRefresh(bool) { RefreshState(); }
    Ref<ZDDraggableObject> Thing() const;  // the parent, if that can be carried
    bool MayTake(ZDSocket* socket, ZDDraggableObject* draggable);
    bool IsCarried() const;
    bool IsAtLarge() const;
    void LockWhenLetGo();
    void Lock();
    void RoomChanged(RoomInformations*) { RefreshInteractState(); }
    void SetParentTouchable(bool touchable);
    void ShowPicture();

    static void Describe(TypeBuilder<BaseUnlockButton>& type);
    friend TypeAccess;
};
