#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/objects/ZDInteractive.h"

class ZDECharacterController;
class ZDEShoes;

/// A plaster cast. Dropped on a doll's feet it does not stay in their socket, but hangs beside it on the nearer leg
/// and hides the shoe there. Each leg takes one: a second knocks the first off. It is drawn as the left leg.
class ZDELegCast : public ZDInteractive {
public:
    // Degrees on top of the shoe's own angle.
    float leftRotationStanding = 0, rightRotationStanding = 0;
    float leftRotationSitting = 0, rightRotationSitting = 0;

    Ref<SpriteRenderer> GetRenderer() const { return spriteRenderer; }
    void SetRenderer(SpriteRenderer* renderer);
    bool IsOnLeg() const { return character; }

    void SetVisuals();  // places it on its leg
    Vec3 SetRotationOffset(bool onLeft, CharState charState, Vec3 angles) const;
    void ToggleShoes(bool shown);
    void GetSocketAndShoes(ZDSocket* socket);
    void GetExistingCasts(ZDSocket* socket);  // none: the socket it knows
    void FullCharacterRefresh(ZDSocket* socket);
    void SubscribeUnsubscribe(bool subscribe);
    void Discard();

    void ChangeState(CharState state);
    void ChangeShoes(Object* sender, ZDDraggableObject* item);
    void ChangeShoesPreview(Object* sender, ZDDraggableObject* item, Vec2 position);
    void Character_OnBecameInvisible(Object* sender);
    void Character_OnBecameVisible(Object* sender);
    void OnDestroyMe(Object* sender);
    void BeforeSave();
    void AfterLoad();  // comes after a save too

    void Preview_Set(ZDSocket* socket);  // makes a copy the preview
    void Preview_Update(Vec2 position);  // of the preview: to the leg that is nearer to there
    void SetPreview(ZDELegCast* legCast);
    void StartFadeIn();
    void StartFadeOut();

protected:
    void Wake() override;
    void Start() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnOverSocketDrag(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDECharacterController> character;  // whose leg it is on
    Ref<ZDDraggableObject> draggable;
    Ref<SpriteRenderer> spriteRenderer;
    Ref<ZDEShoes> shoes;
    Ref<ZDELegCast> preview;
    Ref<ZDSocket> theSocket;              // of the feet
    Ref<ZDSocket> openedSocket;           // keeps its shoes for one frame
    Ref<ZDELegCast> castLeft, castRight;  // the others on the same doll
    RoutineHandle fade;
    bool isPreview = false;
    bool left = false;  // the doll's left, on the right of the screen; saved

    void TakeLeg(ZDSocket& socket);
    void LeaveLeg();
    void EndPreview();
    void CloseSocket();
    void HandleShoesRemoved(Object* sender, ZDDraggableObject* item);
    void HandleLeftFeet(Object* sender, ZDDraggableObject* item, Vec2) { ChangeShoes(sender, item); }
    Routine StartSetup();
    Routine IE_ChangeShoesPreview(Ref<ZDSocket> socket);
    Routine ResetSocketSettings();

    static void Describe(TypeBuilder<ZDELegCast>& type);
    friend TypeAccess;
};
