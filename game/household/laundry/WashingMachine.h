#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// What the two washing machines of the house share; they differ in their doors. It stands on the start button.
/// A wash lasts `washingTime`, keeps the door shut and uses up what is in the two trays. One that was saved
/// half-way begins anew.
class WashingMachine : public ZDInteractive {
public:
    Ref<ZDSocket> washingSocket;     // the drum
    Ref<Animator> washingAnimation;  // its object is active only during a wash
    Ref<ZDClickableObject> washingDoor;
    Ref<AudioClip> buttonPush, washingSound, finishSound;
    float washingTime = 20;
    Ref<SpriteRenderer> lightSpriteRenderer;
    std::vector<Ref<Sprite>> lightTextures;               // the next one at every switching on or off
    Ref<ZDSocket> traySocket;                             // powder is held over it
    Ref<Transform> trayPowder, traySoftener;              // a level is the local x scale
    Vec2 powderMinMax{0.2f, 1}, softenerMinMax{0.2f, 1};  // empty and full
    float washingConsume = 0.01f;                         // of each level, about nine times a second
    bool isOn = false;
    bool consuming = false;
    Event<> OnWashingMachineOn;

    bool powderIsFull() const;
    bool softenerIsFull() const;
    void StopWashing();

protected:
    void Start() override;

    virtual void ConnectDoor() = 0;  // finds it, and lets it call `WashDoor_onOpening`
    virtual bool IsDoorShut() const = 0;
    virtual void LockDoor(bool locked) = 0;
    virtual void CloseDoor() = 0;  // it was opened during a wash
    void WashDoor_onOpening(Object* sender);

private:
    int lightIndex = 0;
    Kit::Voice ac;

    void Button_OnPointerUp(Object* sender, Vec2 position);
    void TraySocket_OnDraggableHoldOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void SwitchOn();
    void SwitchOff();
    void ShowWashing();
    void InitLight();
    void SetLight();
    bool UseSome(Transform* tray, float empty) const;  // false: there was none
    Routine Consume();

    static void Describe(TypeBuilder<WashingMachine>& type);
    friend TypeAccess;
};
