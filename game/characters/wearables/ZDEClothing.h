#pragma once
#include <functional>
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/characters/CharacterTypes.h"
#include "game/characters/wearables/ZDEClothItem.h"

/// An outfit. It has a standing and a seated drawing for each size of wearer, and a folded one for when
/// nobody wears it. On a doll no finger can take it: it comes off when another outfit is put on.
class ZDEClothing : public ZDEClothItem {
public:
    using ClothStateType = ::ClothStateType;
    using StateChange = Event<ClothStateType>;

    /// The two drawings for one size of wearer. Where one is missing, what showed before stays.
    struct StateObjects {
        Ref<SceneObject> standing, sitting;

        void Enable(const SceneObject* enabled) const;  // and hides the other
        void ToStand() const;
        void ToSit() const;
        void HideAll() const;

        static void Describe(TypeBuilder<StateObjects>& type);
    };

    struct ClothCompatibility {
        CharacterBodyType characterType{};
        CharacterGender characterGender{};
        const StateObjects* stateObjects = nullptr;

        bool IsCompatibleWithCharacter(const ZDECharacterController* character) const;
    };

    static std::function<void(ZDEClothing*)> ShouldSendAnalyticsEvent;  // the player has dressed a doll

    StateChange onChangedState;
    Delegate onSit, onStand, onSleep, onFolded, onHanged;
    bool babySize = false;  // fits only babies; else everybody but them
    StateObjects adultSet;  // also for teenagers
    StateObjects childSet;
    StateObjects babySet;  // one drawing stands and sits
    Ref<SceneObject> folded;
    bool forceGlovesBack = false, forceShoesBack = false;  // they are drawn behind it

    ClothStateType ClothState() const { return clothState; }
    const StateObjects* CurrentStateObjects();
    Ref<ZDECharacterController> CurrentCharacter() const { return currentCharacter; }
    Ref<ZDECharacterMannequin> CurrentMannequin() const { return currentMannequin; }

    void ChangeState(ClothStateType newState, bool forceUpdate = false);
    void ChangeToCharacter(ZDECharacterController* character, bool resize);
    void ChangeToCharacter(ZDECharacterMannequin* mannequin);
    void CharacterStateChanged(CharState state);
    void UpdateStateObjects(CharacterBodyType body, CharacterGender gender, bool ignoreGender);
    void HideAll();

    Vec3 GetScale(const ZDECharacterController* character) const;  // none: its wearer
    Vec3 GetScale(const ZDECharacterMannequin* mannequin) const;
    static Vec3 GetScale(CharacterBodyType bodyType, CharacterGender gender);
    void SetScale(float x, float y);

    // True refuses the socket. `forceCalculate` asks although this behaviour is switched off.
    bool ShouldIgnoreSocket(ZDSocket* socket);
    bool ShouldIgnoreSocket(ZDSocket* socket, bool forceCalculate);
    bool OverBadCharacter(ZDSocket* socket);
    bool GetSizeFit(const ZDECharacterController* character) const;
    bool GetSizeFit(const ZDECharacterMannequin* mannequin) const;

    void AddToSocket(Object* sender, ZDSocket* socket);
    void ActAsPreview(ZDSocket* socket, bool active) override;

    // For designers: each only raises its event.
    void Folded();
    void Sitting();
    void Standing();
    void Sleeping();
    void Hanged();

protected:
    void Wake() override;
    void OnEnabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    std::vector<ClothCompatibility> charCompatible;
    ClothStateType clothState = ClothStateType::Standing;  // so that waking folds it
    const StateObjects* currentStateObjects = nullptr;
    RoutineHandle scaling;

    void ChangeToFolded();
    void SetScale(Vec3 scale) { SetScale(scale.x, scale.y); }
    Routine UpdateScale(Vec2 scale);
    void EnlargePickBox();
    void FitPickBoxTo(const ZDECharacterMannequin& mannequin);
    void StopFollowingWearer();

    static void Describe(TypeBuilder<ZDEClothing>& type);
    friend TypeAccess;
};
