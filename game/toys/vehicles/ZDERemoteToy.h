#pragma once
#include "game/core/objects/ZDInteractive.h"

struct RoomInformations;
class ZDEToyController;

/// A flying toy. Put down or tapped, it shows its pad; a held button flies it through the room, and the camera
/// follows. A touch anywhere else turns it off, and so does a save. A state machine beside it hears "OnTrigger"
/// when the pad is shown and "OnReset" when the toy is turned off.
class ZDERemoteToy : public ZDInteractive {
public:
    enum class Side : int32_t { Left, Right };

    Ref<ZDEToyController> myController;
    float roomLimitIncrement = 0.1f;  // kept from the top and the bottom of the view
    float cameraLimitIncrement = 1;   // so near to a side of the view, the camera follows
    Ref<AudioClip> popUpSoundForController;
    bool flying = false;
    bool flipX = false;  // of its first picture, in a doll's hand

protected:
    float speed = 0.08f;  // for each frame

    void Start() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnTapped(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDDraggableObject> myToy;

    bool IsOn();
    void ShowPad();
    void TurnOff(bool forceDrop);
    void Drop();
    bool Stands();
    void BeforeSave();
    void TouchedAnywhere(Vec2 position);
    void RoomChanged(RoomInformations* room);
    bool IsIn(const RoomInformations& room);

    void ButtonPressed(Object* button, Vec2 position);
    void ButtonHeld(Object* button, Vec2 position);
    void ButtonReleased(Object* button, Vec2 position);
    Side mySide() const;
    void Face(Side side);
    void FlySideways(Side side);
    bool CanRise();
    bool CanSink();
    Routine YHover();
    Box Bounds();

    static void Describe(TypeBuilder<ZDERemoteToy>& type);
    friend TypeAccess;
};
