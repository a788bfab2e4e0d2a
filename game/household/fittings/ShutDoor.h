#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDDraggableObject;

/// For whatever is shut: a door, a lid, a drawer, a curtain. It opens, or rattles while it is locked, as at a tap, for
/// what is let go on it and has room behind it, or is wanted by who lives there; and that goes in then. Dolls and pets
/// land before it first, and a finger takes them in from there. For all else it stays shut.
class ShutDoor : public ZDBehaviour {
public:
    /// While this is shown it is open. None: it is shut while it is active, and the `IFixture` that it is a part of, if
    /// any, keeps a 0.
    Ref<SceneObject> inside;
    float secondsToOpen = 0.4f;  // until what lies on a shelf behind it can be seen

protected:
    void Start() override;

private:
    Ref<Collider> front;
    int openFrame = 0;  // it opens until then, and what another finger brings waits, too

    bool IsShut() const;
    void HandleFinger(Vec2 position);
    float SecondsUntilRoomFor(ZDDraggableObject& thing, ZDClickableObject& door, Vec2 position) const;

    static void Describe(TypeBuilder<ShutDoor>& type);
    friend TypeAccess;
};
