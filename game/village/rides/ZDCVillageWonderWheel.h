#pragma once
#include <array>
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDSocket;

/// The big wheel, started and stopped by a lever. While a doll rides, the bodies and boxes of what it wears and holds
/// are switched off, so that it goes round in one piece; they are on in every save. It stands still while a finger
/// rests on a rider.
class ZDCVillageWonderWheel : public ZDBehaviour {
public:
    Ref<ZDClickableObject> stickSwitch;  // the lever
    Ref<Body> wheelRigidbody;
    float acceleration = 150;  // its pace, in degrees a second
    Ref<ZDSocket> socket, socket1, socket2, socket3;
    // What was switched off, for each gondola.
    std::vector<Ref<Body>> charRigidbodys, charRigidbodys1, charRigidbodys2, charRigidbodys3;
    std::vector<Ref<BoxCollider>> charColliders, charColliders1, charColliders2, charColliders3;
    Ref<AudioClip> sound;
    Ref<SceneObject> lights;
    bool wheelIsRotating = false;
    bool isOn = false;  // the lever's position

    void StartWheel();
    void StopWheel();

protected:
    void Wake() override;
    void Start() override;

private:
    struct Gondola {
        Ref<ZDSocket> seat;
        std::vector<Ref<Body>>& bodies;
        std::vector<Ref<BoxCollider>>& colliders;

        void SwitchParts(bool on) const;
        void DisableCharacterStuff(ZDDraggableObject& rider) const;
        void EnableCharacterStuff() const;
    };

    Kit::Voice ac;
    RoutineHandle wheelRotation, freezeRotation, blinkLights;
    Kit::TapLock leverLock;

    std::array<Gondola, 4> Gondolas();
    void HandlePointerDown(Object* sender, Vec2 position);
    void End(RoutineHandle& routine);
    bool HasRiderUnderFinger();
    Routine RotateWheel();
    void HandleSortingGroups();
    Routine BlinkLights();
    Routine FreezeRotation();
    void StandStill();
    void HandleReceivedChar(Object* sender, ZDDraggableObject* rider);
    void HandleRemovedChar(Object* sender, ZDDraggableObject* rider);
    void BeforeSave();
    void AfterLoad();
    Routine DelayedAfterLoad();

    static void Describe(TypeBuilder<ZDCVillageWonderWheel>& type);
    friend TypeAccess;
};
