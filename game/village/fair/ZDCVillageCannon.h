#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// A cannon that is aimed by sliding its handle sideways and fired by a tap. The camera follows the ball to the
/// room's left end, where the dunk tank stands, and the barrel swings back to its rest.
class ZDCVillageCannon : public ZDBehaviour {
public:
    Ref<ZDClickableObject> dragPoint;   // the handle
    Ref<ZDClickableObject> clickPoint;  // fires
    Ref<Transform> ballPlace, ball, cannonBody;
    float maxX = 50, minX = -50;
    Ref<AudioClip> moveSound, fireSound;
    float deltaX = -1;  // the aim: the barrel is turned by minus this many degrees

    void EnableDragPoint();
    void EnableClickPoint();

protected:
    void Start() override;

private:
    Ref<Body> rigidbody;
    Ref<Transform> cameraTransform;
    Vec2 prevPos{};
    Kit::Voice aud;
    Kit::TapLock dragLock, clickLock;

    void HandleDragPointerHold(Object* sender, Vec2 position);
    void HandleDragPointerUp(Object* sender, Vec2 position);
    void TellHint();
    void HandleClickPointerUp(Object* sender, Vec2 position);
    Routine ResetBall();
    Routine MoveCamerToPos();

    static void Describe(TypeBuilder<ZDCVillageCannon>& type);
    friend TypeAccess;
};
