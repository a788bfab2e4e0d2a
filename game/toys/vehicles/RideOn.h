#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// What skateboard and rollerblades share: put down with a rider, they roll on the way they were last carried,
/// until a finger stops them, their surface ends or they reach the edge of the view. `Parent` is the behaviour they are
/// besides.
template <class Self, class Parent> class RideOn : public Parent {
public:
    float rollDistance = 3;  // times `speed`: the way of a second
    float speed = 2;
    Ref<AudioClip> rollSound;
    float stoppingOffset = 0.2f;  // kept from the end of an edge
    float cameraLimitOffset = 0;  // kept from the edges of the view

    float GetCameraLeft() const;
    float GetCameraRight() const;

protected:
    bool goingLeft = false;

    bool NoteDirection();  // while it is carried; false when it has not come far enough to tell
    void StartRoll(Collider* surface, ZDDraggableObject& moved, Collider* outOfReach = nullptr);
    void StopRoll();
    virtual bool IsRidden() = 0;  // if not, the roll ends

    static void DescribeRoll(TypeBuilder<Self>& type);

private:
    Vec2 previousPosition{};
    Kit::Voice voice;
    RoutineHandle roll;

    bool CanRoll(const Collider* surface, ZDDraggableObject& moved);
    Routine YRoll(Ref<Collider> surface, Ref<ZDDraggableObject> moved, Ref<Collider> outOfReach);
};
