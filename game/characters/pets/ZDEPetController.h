#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/core/math/Quaternion.h"
#include "game/characters/CharacterTypes.h"
#include "game/characters/PressGestures.h"
#include "game/characters/parking/ShelfGap.h"
#include "game/characters/pets/PetBodyType.h"
#include "game/characters/pets/PetSocketData.h"
#include "game/characters/pets/PetVisualData.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDECharacterController;
class ZDEHat;
class ZDEMask;

/// Makes a draggable a pet: it stands, sits on seats and in hands, sleeps in beds, faces the way it is carried,
/// and wears things in the sockets of its body. Foam lasts only as long as the game runs.
class ZDEPetController : public ZDInteractive {
public:
    using PetBodyType = ::PetBodyType;
    using PetVisualData = ::PetVisualData;
    using PetSocketData = ::PetSocketData;
    using State = Event<CharState>;

    static constexpr float CAT_SHAMPOO_OFFSET_X = 0.1f, CAT_SHAMPOO_OFFSET_Y = 0.2f;
    static constexpr float DOG_SHAMPOO_OFFSET_X = -0.1f, DOG_HAMPOO_OFFSET_Y = 0.2f;

    std::vector<Color> colorShades;  // the undyed colour of each layer
    State OnStateChanged;
    Delegate OnSleep, OnSit, OnStand;  // falling asleep raises only OnStateChanged
    Delegate OnPointerDownEvent, OnPointerUpEvent, OnDoubleClickEvent, OnHoldNotMovedEvent;
    Delegate OnChangeColor;

    PetBodyType bodyType{};
    PetVisualData visualData;
    PetSocketData socketData;
    Vec2 mouthOffset{}, hatOffset{};               // on top of the pose data
    Ref<Sprite> sitDirtPattern, standDirtPattern;  // without the second it never gets dirty
    bool forcedHidden = false;                     // from HideCharacter to ShowCharacter
    bool editSession = false;                      // its parts stay where a designer puts them
    Ref<SceneObject> _dirtPatterns;                // none while it is clean; a load makes it anew

    Ref<ZDDraggableObject> DraggableObject();
    void SetDraggableObject(ZDDraggableObject* draggable);

    // A collider that another behaviour keeps on the pet, added when first asked for. Another kind is an error.
    template <class T> Ref<T> GetColliderFromIdentifier(const std::string& identifier) {
        Ref<Component>& collider = colliders[identifier];
        if (!collider) collider = &Owner().Add<T>();
        return &dynamic_cast<T&>(*collider);
    }

    // ---- posture
    CharState charState() const { return _charState; }
    void ChangeState(CharState new_state, bool force = false,
                     bool isReceiving = false);  // `isReceiving`: the outline changes too
    void Become(CharState posture) { ChangeState(posture, false, true); }
    void BecomeAnew(CharState posture) { ChangeState(posture, true, true); }  // even if it is that already
    void ChangeToStanding();
    void ChangeToSit();
    void ChangedToStand();  // only raises the event
    void ChangedToSit();    // only raises the event
    void ChangedToSleep();  // only raises the event
    void ForceUpdatePositions();
    void LookTo(bool left);
    void EnableBody();  // the sockets of outfit and shoes
    void DisableBody();

    // ---- its voice in a doll's hand
    void playSound();
    void pauseSound();
    void stopSound();

    // ---- looks, in ZDEPetControllerLooks.cpp
    void OpenEyes();                    // `CloseEyes` follows by itself, and so on for ever: the pet blinks
    void CloseEyes();                   // `OpenEyes` follows by itself
    void OpenCharacterEyes(bool lock);  // locked eyes stay as they are, also in the call that unlocks them
    void CloseCharacterEyes(bool lock);

    void SetDirtPatterns();
    void ResetDirtPatterns();

    bool IsDressed() const;  // in a hat or an outfit: shampoo does not get at it
    bool hasShampooPS() const;
    void addShampoo(SceneObject* bubbles, AudioClip* bubbleSound, float resetAfter);
    void removeShampooPS();                           // the dirt goes with the foam
    void SortHatAndMask(ZDEHat* hat, ZDEMask* mask);  // a pet has nothing to sort, but dressing ends its bath
    void ForceUpdateSprites();

    // Shown from the next change of posture. False when it has these already.
    bool ApplyPatterns(Sprite* sitPattern, Sprite* standPattern);
    void ResetPatterns();
    void Dye(int patternIndex, int paletteIndex);
    void UnDye(int patternIndex, bool lerp);
    void ResetDye(bool lerp);

    // ---- the shelf, in ZDEPetControllerParking.cpp
    static const std::string& GetGroupString(PetBodyType type);  // "Hamster"
    void VisibilityStatusChanged(bool status);                   // false parks it
    void PullOutFromMenu();                                      // does nothing: only a finger takes a pet out
    bool IsInMenu();
    bool IsReadyToGoInMenu();  // held over the open shelf
    bool FeetsBelowGround();
    void CheckMenu();  // keeps a gap open in the row below it
    void SaveState();
    void RestoreState(bool fullRestore);  // false: nothing happens
    void HideCharacter();
    void ShowCharacter();

protected:
    void Wake() override;
    void OnEnabled() override;
    void Start() override;
    void OnDestroyed() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPressed(Object* sender, Vec2 position) override;
    void OnTapped(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnAir(Object* sender) override;

private:
    CharState _charState = CharState::Standing;
    bool isMuddy = false;
    PressGestures gestures;
    float holdXPos = 0;  // of the finger, when it last moved
    Ref<ZDDraggableObject> draggableObject;
    Ref<ZDECharacterController> character;  // whose hand holds it
    Kit::Voice ac, _shampooAudio;
    Ref<SceneObject> _headBubble;
    bool lockEyesState = false;
    std::set<int> fadedLayers;  // that were last given back their own colour slowly, and may still be on the way
    std::map<std::string, Ref<Component>> colliders;

    // How it was when it was parked.
    Vec3 savedPos;
    Quaternion savedRotation;
    Ref<Transform> savedParent;
    CharState savedState = CharState::Standing;
    int lastOrder = 0;

    ShelfGap gap;

    void UseOutlineAsPickCollider();
    void SetBodyActive(bool active);
    void LieLevel(const ZDSocket& pillow);
    void EnterSocketAgain();

    Ref<AudioSource> HandVoice();  // none for a pet without that sound
    void HandleVisible(Object* sender);
    void HandleInvisible(Object* sender);
    void HandleManualAdd(Object* sender);

    void Blink();
    void CancelBlink();
    std::vector<Ref<SpriteRenderer>> RenderersOfLayer(int patternIndex) const;
    void EndFades();
    Routine LerpColor(Ref<SpriteRenderer> renderer, Color start, Color end);

    void TakeOffShelf();

    static void Describe(TypeBuilder<ZDEPetController>& type);
    friend TypeAccess;
};
